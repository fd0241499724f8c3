#include "application/view/DebugConsole.h"

#include "display/GpuStage.h"
#include "foundation/text/StringUtil.h"
#include "kit/PopUpLayer.h"

namespace poker::application {

using foundation::StringUtil;

namespace {
constexpr double PADDING = 8;
constexpr double INPUT_HEIGHT = 22;
} // namespace

void DebugConsole::addSlashCommand(std::string name, std::string help, Callback<const std::string&> handler) {
    commands_.push_back({std::move(name), std::move(help), std::move(handler)});
}

std::string DebugConsole::run(const std::string& line) {
    const std::string text = StringUtil::trim(line);
    const std::size_t end = std::min(text.find(' '), text.size());
    for (const SlashCommand& command : commands_) {
        if (text.substr(0, end) != "/" + command.name) continue;
        try {
            command.handler(StringUtil::trim(text.substr(end)));
            return text;
        } catch (...) {
            return text + ": " + currentError()->text();
        }
    }
    std::string known;
    for (const SlashCommand& command : commands_)
        known += (known.empty() ? "" : "\n") + command.help;
    return known;
}

void DebugConsole::toggle(GpuStage& stage) {
    if (isOpen_) return close();
    isOpen_ = true;
    PopUpLayer::of(stage).add(Ref<DisplayObject>(this));
    validate();
    input_->setFocus();
}

void DebugConsole::close() {
    if (!std::exchange(isOpen_, false)) return;
    removeFromParent();
}

void DebugConsole::initialize() {
    background_->setAlpha(0.8);
    answer_->setFontStyles({.size = 12, .color = 0xFFFFFF});
    answer_->setText(run(""));
    input_->setFontStyles({.size = 12, .color = 0xFFE08A});
    input_->setBackgroundSkin(make<Quad>(1, 1, 0x2C5A5C));
    input_->setPadding(3, PADDING, 3, PADDING);
    input_->listen(ControlEvent::ENTER, this, &DebugConsole::onEnter);
    input_->listen(ControlEvent::FOCUS_OUT, this, &DebugConsole::close);
    addChild(background_);
    addChild(answer_);
    addChild(input_);
}

void DebugConsole::onEnter() {
    answer_->setText(run(input_->text()));
    input_->setText("");
    invalidate(DATA);
}

void DebugConsole::draw() {
    if (!stage()) return;
    answer_->validate();
    saveMeasurements(stage()->stageWidth(), answer_->height() + INPUT_HEIGHT + 3 * PADDING);
    background_->setWidth(width());
    background_->setHeight(height());
    answer_->moveTo(PADDING, PADDING);
    input_->setSize(width() - 2 * PADDING, INPUT_HEIGHT);
    input_->moveTo(PADDING, height() - INPUT_HEIGHT - PADDING);
}

} // namespace poker::application
