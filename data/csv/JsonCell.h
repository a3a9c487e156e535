/*
 * Carries an object through a single cell as JSON: CSVCells::json reads or writes it depending on
 * which side it was given, and leaves the value alone when it has neither.
 */
#pragma once

#include "core/json/JsonSerialize.h"
#include "data/csv/CSVCells.h"
#include "data/csv/CSVWriter.h"

namespace game {

template <class T>
void CSVWriter::ParseJson(const T& obj) {
    ParseJsonText(JsonSerialize::serializeBriefly(obj));
}

template <class T>
void CSVCells::json(T& value) {
    if (reader_) {
        const std::string_view text = reader_->Next();
        // An empty cell, or a parse that yields null, resets the value to a default T instead of
        // keeping what it held.
        const std::unique_ptr<T> object = text.empty() ? nullptr : JsonSerialize::parseJson<T>(text);
        value = object ? std::move(*object) : T();
    } else if (writes()) {
        writer_->ParseJson(value);
    }
}

} // namespace game
