#pragma once

#include "sync/ISyncObject.h"

namespace game {

template <class Key = void>
class IData;

// A row of a data table, whatever its key: `IData<>`.
template <>
class IData<void> : public ISyncObjectNullable {
public:
    // Whether the row is consistent. It logs what is not.
    virtual bool checkError() const { return true; }
};

// A row with a key: `class PetData : public CSVTableData, public IData<std::string>`.
template <class Key>
class IData : public IData<> {
public:
    virtual Key GetId() const = 0;
    // Does nothing in rows whose key follows from their other fields.
    virtual void SetId(Key) {}
};

} // namespace game
