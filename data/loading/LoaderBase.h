/*
 * Implements what loaders can do knowing only the table type and the name: make an empty table,
 * turn a table into a segment and back, and hash the source files. Derived loaders supply the file
 * list and the reading and writing of source files.
 */
#pragma once

#include <utility>

#include "data/loading/ILoader.h"
#include "data/loading/TableFiles.h"

namespace game {

// What all loaders have in common. T is the table, DataType its row.
template <class T, class DataType, class Interface>
class Data::LoaderBase : public Interface {
public:
    explicit LoaderBase(std::string name) : name_(std::move(name)) {}

    std::unique_ptr<ITableBase> newTable() const override { return std::make_unique<T>(); }
    // Fills a new table and changes no member, so threads can share one loader.
    std::unique_ptr<ITableBase> loadBinary(std::span<const uint8_t> segment) const override {
        auto table = std::make_unique<T>();
        TableFiles::readSegment(segment, *table);
        return table;
    }
    std::vector<uint8_t> saveBinary(const ITableBase& table) const override {
        return TableFiles::writeSegment(table);
    }
    std::string calcHash() const override { return TableFiles::calcHash(this->files()); }

    const std::string& name() const override { return name_; }
    std::type_index tableType() const override { return typeid(T); }
    std::type_index dataType() const override { return typeid(DataType); }

private:
    std::string name_;
};

} // namespace game
