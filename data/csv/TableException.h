#pragma once

#include <string>

namespace game {

// What is known of a cell that could not be read. No exception itself: tables hand it to their error
// callback.
struct TableException {
    std::string tableName;
    std::string path;     // of the table's file; may be empty
    std::string position; // "PetTable 12,C"
    std::string value;    // the cell's text
    std::string e;        // the error's message
};

} // namespace game
