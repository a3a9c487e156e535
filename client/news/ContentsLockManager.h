#pragma once

#include <map>
#include <memory>
#include <string>

#include "client/app/modules/ModuleBase.h"
#include "client/ui/buttons/ContentLocks.h"
#include "core/generic/Event.h"
#include "messages/achievements/ContentsLocks.h"
#include "records/locks/ContentLockDictionary.h"

namespace game {

// What the operators have closed, as the server lists it for each field and changes it in between. Everybody
// asks by ContentLocks::get().
class ContentsLockManager : public ModuleBase<ContentsLockManager>, public ContentLocks {
public:
    // The chat or a field is closed from now on: whoever is there has to leave.
    static Event<const ContentsLockInfoScheme&> closed;

    // The whole content has "0" as its subInfo. A field between servers closes all but the chat.
    LockType lockCheck(ContentLockType type, const std::string& subInfo) override;
    bool ContainsLockInfo(ContentLockType type, const std::string& subInfo) const {
        return locks_.Contains(type, subInfo);
    }
    // Whatever the present field closes.
    LockType storedLock(ContentLockType type, const std::string& subInfo) const {
        return locks_.Get(type, subInfo);
    }
    // The nearest of the open towns.
    std::string getSafeField(const std::string& curFieldId) override;

    void reqContentsLockList();

    Routine DoInit(TaskToken taskToken) override;
    void DoRelease() override {}
    void OnBattleStageInit(const FieldData& fieldData) override;
    void OnBattleStageRelease(SceneType, const FieldData*) override { field_ = nullptr; }

private:
    using Lock = std::shared_ptr<ContentsLockInfoScheme>;

    void onLock(const NetMsg::ContentsLock& news) { updateLockInfo(news.lockInfo, true); }
    void onUnLock(const NetMsg::ContentsUnLock& news) { updateLockInfo(news.lockInfo, false); }
    void updateLockInfo(const Lock& lockInfo, bool added);
    void takeList(const List<Lock>& infolist);
    void processContentsLock(const Lock& lockInfo, bool added);
    void lockRow(const Lock& lockInfo, bool added);
    LockType crystalLock() const { return locks_.Get(ContentLockType::DisableCrystalUnified, "0"); }
    void unifyCrystals() const;

    ContentLockDictionary<LockType> locks_;
    std::map<std::string, Lock> rowLocks_; // that have changed a row of a table, by their keys
    const FieldData* field_ = nullptr;     // where the player is; none outside battles
};

} // namespace game
