#include "foundation/properties/ApplicationProperties.h"

#include <pugixml.hpp>

#include "kernel/Error.h"

namespace poker::foundation {

namespace {

std::string_view trim(std::string_view text) {
    constexpr const char* WHITE_SPACE = " \t\r\n\f\v";
    const std::size_t first = text.find_first_not_of(WHITE_SPACE);
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(WHITE_SPACE) + 1 - first);
}

std::string textOf(const Json& value) {
    return value.isNone() ? "null" : value.text();
}

// The innermost element that holds others gives their prefix.
void mergeElements(ApplicationProperties& properties, const pugi::xml_node& parent,
                   const std::string& prefix) {
    for (const pugi::xml_node& element : parent.children()) {
        if (element.type() != pugi::node_element) continue;
        const bool holdsElements = element.find_child(
            [](const pugi::xml_node& child) { return child.type() == pugi::node_element; });
        if (holdsElements) {
            mergeElements(properties, element, element.name() + std::string("."));
        } else {
            properties.setProperty(prefix + element.name(), element.text().get());
        }
    }
}

} // namespace

void ApplicationProperties::setConfigs(const Json& configs) {
    if (configs.isText()) {
        mergeText(configs.text());
    } else if (configs.isObject()) {
        mergeObject(configs, "");
    } else {
        throw ArgumentError("Invalid configs type");
    }
    bindReferences();
}

void ApplicationProperties::setXmlConfigs(std::string_view document) {
    pugi::xml_document xml;
    if (const auto result = xml.load_buffer(document.data(), document.size()); !result)
        throw ArgumentError(std::string("Invalid configs: ") + result.description());
    mergeElements(*this, xml.document_element(), "");
    bindReferences();
}

void ApplicationProperties::mergeText(std::string_view text) {
    while (!text.empty()) {
        const std::string_view line = text.substr(0, text.find('\n'));
        text.remove_prefix(std::min(line.size() + 1, text.size()));
        const std::size_t equals = line.find('=');
        if (line.starts_with('#') || equals == std::string_view::npos) continue;
        setProperty(trim(line.substr(0, equals)), trim(line.substr(equals + 1)));
    }
}

void ApplicationProperties::mergeObject(const Json& object, const std::string& prefix) {
    for (const auto& [name, value] : object.members()) {
        if (value.isObject()) {
            mergeObject(value, name + "."); // the innermost object alone gives the prefix
        } else {
            setProperty(prefix + name, value);
        }
    }
}

void ApplicationProperties::bindReferences() {
    for (auto& [key, value] : values_) {
        std::string text = textOf(value);
        const std::size_t start = text.find("${");
        const std::size_t end = text.find('}', start);
        if (start == std::string::npos || end == std::string::npos) continue;
        const std::string name = text.substr(start + 2, end - start - 2);
        value = text.replace(start, end + 1 - start, textOf(getProperty(name)));
    }
}

const Json& ApplicationProperties::getProperty(std::string_view key) const {
    const auto found = values_.find(key);
    if (found == values_.end()) throw Error("Properties '" + std::string(key) + "' not found");
    return found->second;
}

void ApplicationProperties::setProperty(std::string_view key, Json value) {
    values_.insert_or_assign(std::string(key), std::move(value));
}

void ApplicationProperties::removeProperty(std::string_view key) {
    if (const auto found = values_.find(key); found != values_.end()) values_.erase(found);
}

std::string ApplicationProperties::toString() const {
    std::string text;
    for (const auto& [key, value] : values_)
        text += key + " = " + textOf(value) + "\n";
    return text;
}

} // namespace poker::foundation
