#pragma once

#include <map>
#include <string>
#include <vector>

#include "kernel/Text.h"

namespace poker {

// Not sent when its value is none.
struct HttpField {
    std::string name;
    Text value;
};

// The address with these fields added to its query. One that can't be read stays as it is.
std::string withQuery(const std::string& address, const std::vector<HttpField>& fields);
// As a form sends them.
std::string formOf(const std::vector<HttpField>& fields);
// Whether the address, or the name of a server, is this machine's own.
bool isOnThisMachine(const std::string& address);
// What stands behind the "?" and the "#" of an address, by name.
std::map<std::string, std::string> parametersOf(const std::string& address);

} // namespace poker
