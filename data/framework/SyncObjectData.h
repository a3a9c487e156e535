#pragma once

#include <string>

#include "core/generic/EnumUtil.h"
#include "core/generic/Type.h"
#include "core/text/Format.h"
#include "data/framework/IData.h"

namespace game {

class CSVLineReader;

namespace internal {
void readCells(CSVLineReader& reader, ISyncObject& row); // CSVRecords.h
}

// A row that also takes its CSV cells through its `sync`, in the order of its fields:
//
//     class FatigueData : public SyncObjectData<int32_t> { ... };
template <class KeyType>
class SyncObjectData : public IData<KeyType> {
public:
    bool Set(CSVLineReader& reader) {
        internal::readCells(reader, *this);
        return isValid();
    }

    // A row that is not valid is left out of its table.
    virtual bool isValid() const = 0;

    // "[FatigueData:7]"
    std::string DisplayName() const {
        return format("[{0}:{1}]", Type::named(typeid(*this)).name, this->GetId());
    }
    std::string GetDisplayString() const { return DisplayName(); }
};

} // namespace game
