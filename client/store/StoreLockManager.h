#pragma once

#include <string_view>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "core/containers/Dictionary.h"
#include "messages/events/StoreLocks.h"

namespace game {

class StoreData;

// The entries of the store that the operators have closed. Nothing is closed without it.
class StoreLockManager : public ModuleBase<StoreLockManager> {
public:
    static bool isLock(std::string_view storeId);    // no list has it
    static bool isDisable(std::string_view storeId); // lists have it, but nobody can buy it
    // Those that lists have: in menus that are shown, and not locked.
    template <class Entries>
    static std::vector<const StoreData*> checkLocked(const Entries& entries) {
        std::vector<const StoreData*> shown;
        for (const StoreData* entry : entries) {
            if (isListed(*entry)) shown.push_back(entry);
        }
        return shown;
    }

    Routine DoInit(TaskToken) override;
    void DoRelease() override {}
    void OnBattleStageInit(const FieldData&) override; // asks for the list

private:
    static bool isListed(const StoreData& entry);
    static int32_t lockOf(std::string_view storeId);
    void onList(const NetMsg::GetStoreLockList::Result_StoreLock& part);
    void onChange(const NetMsg::StoreLockInfo& change);

    Dictionary<std::string, int32_t> storeLockDic_; // by entry
};

} // namespace game
