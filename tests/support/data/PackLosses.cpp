/*
 * Works on indented JSON line by line, with one member or element on each. withOwnNumbers gives
 * every plain value a number of its own, so that a value which falls back to a default shows up
 * when differences compares the texts.
 */
#include "tests/support/data/PackLosses.h"

#include <sstream>

namespace game::internal {

namespace {

std::vector<std::string> linesOf(const std::string& text) {
    std::vector<std::string> lines;
    std::istringstream stream(text);
    for (std::string line; std::getline(stream, line);) lines.push_back(line);
    return lines;
}

// The name of the member in a line of JSON, empty for an element of a list.
std::string memberOf(const std::string& line) {
    const std::size_t colon = line.find("\": ");
    return colon == std::string::npos ? "" : line.substr(line.find('"') + 1, colon - line.find('"') - 1);
}

} // namespace

std::string withOwnNumbers(const std::string& json) {
    std::string text;
    int number = 1;
    for (std::string line : linesOf(json)) {
        const std::size_t colon = line.find("\": ");
        const std::size_t value = colon == std::string::npos ? line.find_first_not_of(' ') : colon + 3;
        if (std::string_view("{}[]").find(line[value]) == std::string_view::npos) {
            // In a line `  "level": 5,` the value starts at 11, and one character is replaced: the
            // comma stays.
            line.replace(value, line.find_last_not_of(',') + 1 - value, std::to_string(number++));
        }
        text += line + '\n';
    }
    return text;
}

std::set<std::string> differences(const std::string& a, const std::string& b) {
    const auto linesA = linesOf(a), linesB = linesOf(b);
    EXPECT_EQ(linesA.size(), linesB.size());
    std::set<std::string> members;
    std::string member;
    for (std::size_t i = 0; i < std::min(linesA.size(), linesB.size()); ++i) {
        // An element has no name in its line, so it counts for the member named last, such as the
        // list around it.
        if (!memberOf(linesA[i]).empty()) member = memberOf(linesA[i]);
        if (linesA[i] != linesB[i]) members.insert(member);
    }
    return members;
}

} // namespace game::internal
