#pragma once

#include <set>
#include <string>

#include "core/json/JsonSerialize.h"
#include "tests/support/RecordBytes.h"

namespace game {

namespace internal {

// A JSON text with another number in place of each text, number, truth value and enumeration.
std::string withOwnNumbers(const std::string& json);
// The members in whose values two texts with the same members differ.
std::set<std::string> differences(const std::string& a, const std::string& b);

} // namespace internal

// The members of the table, and of the objects in it, whose values get lost in the table pack. The JSON text
// gives an element to each list that would have none.
template <class Table>
std::set<std::string> packLosses(const std::string& json = "{}") {
    const auto textOf = [](const Table& table) { return JsonSerialize::serializeToJson(table, true); };
    const auto withElements = JsonSerialize::parseJson<Table>(json);
    const auto filled = JsonSerialize::parseJson<Table>(internal::withOwnNumbers(textOf(*withElements)));
    return internal::differences(textOf(*filled), textOf(*roundTrip(*filled)));
}

} // namespace game
