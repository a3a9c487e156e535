#pragma once

#include "core/generic/Exception.h"
#include "data/loading/FolderLoader.h"

namespace game {

// The fields, each in a file of its own that names the field's class. T::Row is what these classes derive
// from, and `T::Add(std::shared_ptr<Row>)` takes them. A file that cannot be read is logged, and the others
// still load.
template <class T>
class Data::FieldLoader final : public internal::FolderLoader<T> {
    using Row = typename T::Row;

public:
    explicit FieldLoader(std::string name) : internal::FolderLoader<T>(std::move(name), "FieldDatas") {}

    std::unique_ptr<ITableBase> loadFromRawFiles() override {
        auto table = std::make_unique<T>();
        this->readFiles(".bytes", "## Error on loading fieldtable : ", [&](const std::string& path) {
            auto field = std::dynamic_pointer_cast<Row>(TableFiles::readField(path));
            if (!field) throw InvalidCastException(path + " holds no field.");
            if (!field->disabled()) table->Add(std::move(field));
        });
        return table;
    }

    // Fields are not written back.
    Text saveRawData(const ITableBase&, const std::string&) const override { return {}; }
};

} // namespace game
