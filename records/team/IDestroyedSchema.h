#pragma once

#include "records/base/RowCondition.h"
#include "sync/ISynchronizer.h"

namespace game {

// Something that a character destroyed, kept to be given back: the row that it was, with its ids. Base is
// what the row shares with the live one of type T.
template <class T, class Base>
class IDestroyedSchema : public Base {
public:
    uint32_t destroyedTime = 0; // in USec
    int32_t searchClass = 0;    // see BringBackTable::GetSearchClass

    void CopyFrom(const T& live) {
        Base::CopyFrom(live);
        this->Id = live.Id;
        this->teamId = live.teamId;
    }

    // What a character destroyed of one class after that time.
    static RowCondition BuildWhereDestroyed(uint64_t teamId, uint32_t destroyTime, int32_t searchClass) {
        return Base::BuildAllWhere(teamId) && Column("destroyedTime") > destroyTime &&
               Column("searchClass") == searchClass;
    }

protected:
    // The live row without its ids.
    std::shared_ptr<T> toLive() const {
        auto live = std::make_shared<T>();
        live->CopyFrom(*this);
        return live;
    }
    void doSync(ISynchronizer& s) override {
        Base::doSync(s);
        s.sync("destroyedTime", destroyedTime);
        s.sync("searchClass", searchClass);
    }
};

} // namespace game
