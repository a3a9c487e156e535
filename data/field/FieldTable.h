#pragma once

#include <memory>
#include <string_view>

#include "core/containers/Dictionary.h"
#include "data/field/FieldData.h"
#include "data/framework/ITableBase.h"

namespace game {

// All fields.
class FieldTable : public ITableBase {
public:
    using Row = FieldData;

    void Add(std::shared_ptr<FieldData> field) { all_[field->id] = std::move(field); }
    // Null for an unknown one.
    const FieldData* Get(std::string_view id) const {
        const auto* const field = all_.find(id);
        return field ? field->get() : nullptr;
    }

    std::type_index GetDataType() const override { return typeid(FieldData); }
    void sync(ISynchronizer&) override { throw NotImplementedException(); }

private:
    Dictionary<std::string, std::shared_ptr<FieldData>> all_;
};

} // namespace game
