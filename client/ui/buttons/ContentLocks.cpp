/*
 * Answers whether a content is closed by combining two sources: lockCheck, which a derived class
 * overrides, and ContentsUnlockStore, which knows what the character has reached. The GetLock
 * functions turn their argument into a ContentLockType and a text for lockCheck, and most pass the
 * result through tell, which shows the toast. The isLock and isDisable functions only compare that
 * result. check is the full question for entering a content: it asks the store first and the locks
 * second, and the first refusal ends it.
 */
#include "client/ui/buttons/ContentLocks.h"

#include "client/net/stores/ContentsUnlockStore.h"
#include "client/texts/QuestDescTool.h"
#include "client/ui/toasts/Toast.h"
#include "core/generic/EnumUtil.h"
#include "core/text/TextUtil.h"
#include "data/framework/Data.h"
#include "data/quests/ContentsUnlockTable.h"
#include "data/quests/QuestData.h"
#include "data/quests/QuestTable.h"

namespace game {

static ToastKey lacksQuest(int32_t questId) {
    const auto* table = Data::QuestTable();
    const QuestData* quest = table ? table->Get(questId) : nullptr;
    // A missing table or an unknown quest falls back to the general message, as there is no
    // chapter or title to show.
    if (!quest) return Toast::Key("contents.locked");
    return Toast::KeyWithParam("contents.locked.quest", {quest->chapter, QuestDescTool::BuildTitle(questId)});
}

static ToastKey reasonOf(ContentType contentType, UnlockParamType lockedType) {
    // Wrapped in a lambda so that the store is asked only in the cases whose message or quest
    // lookup needs the number.
    const auto value = [=] { return ContentsUnlockStore::getUnlockValue(contentType, lockedType); };
    switch (lockedType) {
        case UnlockParamType::None:
            return ToastKey::Null;
        case UnlockParamType::Level:
            return Toast::KeyWithParam("contents.locked.bylevel", {value()});
        case UnlockParamType::Maintenance:
            return Toast::Key("contents.locked.byserver");
        case UnlockParamType::UnderDevelop:
            return Toast::Key("contents.locked.develop");
        case UnlockParamType::HasGuild:
            return Toast::Key("contents.locked.noguild");
        case UnlockParamType::HasRaid:
            return Toast::Key("contents.locked.noraid");
        case UnlockParamType::QuestChapter:
            return Toast::KeyWithParam("contents.locked.chapter", {value()});
        case UnlockParamType::Quest:
            return lacksQuest(value());
        case UnlockParamType::AdultOnly:
            return Toast::Key("contents.locked.adultonly");
        default:
            return Toast::Key("contents.locked");
    }
}

// --- What is closed ---

static ContentLocks::LockType tell(ContentLocks::LockType lock, bool showToast) {
    if (lock != ContentLocks::LockType::None && showToast) {
        // The message key is made from the name of the lock: Disable gives
        // contents.locked.disable. A new LockType therefore needs a text of its own under such a
        // key.
        Toast::ShowMsg(Toast::Key("contents.locked." + toLower(toText(lock))));
    }
    return lock;
}

ContentLocks::LockType ContentLocks::GetLock(ContentLockType type, bool showToast) {
    // The text "0" stands for the content as a whole and not for one chapter or field.
    return tell(lockCheck(type, "0"), showToast);
}
bool ContentLocks::isLock(ContentLockType type, bool showToast) {
    return GetLock(type, showToast) != LockType::None;
}

// Battles and quest chapters are closed one by one, so they are sorted out before the conversion
// to a ContentLockType. A quest chapter that arrives here is looked up among the main quests.
ContentLocks::LockType ContentLocks::GetLock(ContentType type, bool showToast) {
    if (ContentTypeUtil::isBattleType(type)) return GetLock_Battle(type, showToast);
    if (ContentTypeUtil::isQuestType(type)) return GetQuestLock(ContentLockType::MainQuest, type);
    return GetLock(ContentTypeUtil::ConvertToContentLockType(type), showToast);
}

static std::string numberOf(ContentType type) {
    return toText(static_cast<int32_t>(type));
}

ContentLocks::LockType ContentLocks::GetLock_Battle(ContentType type, bool showToast) {
    if (!ContentTypeUtil::isBattleType(type)) return LockType::None;
    // This lock comes first and shows its own toast. Only if it is None does the code below ask
    // about the character's progress, so the player gets one message and not two.
    const LockType lock = tell(lockCheck(ContentLockType::Battle, numberOf(type)), showToast);
    const auto* const store = ContentsUnlockStore::Instance.get();
    UnlockParamType reason{};
    // Without showToast the progress is left out: a battle that the character has not reached, but
    // nobody closed, then yields None.
    if (lock != LockType::None || !showToast || !store ||
        store->getState(type, false, reason) != ContentLockState::Lock) {
        return lock;
    }
    ShowLockedMsg(type, reason);
    return LockType::Lock;
}
bool ContentLocks::isLock_Battle(ContentType type, bool showToast) {
    return GetLock_Battle(type, showToast) != LockType::None;
}

ContentLocks::LockType ContentLocks::GetLock_Field(const std::string& fieldId, bool showToast) {
    // An empty id names no field and counts as open without asking lockCheck.
    return fieldId.empty() ? LockType::None : tell(lockCheck(ContentLockType::Map, fieldId), showToast);
}
bool ContentLocks::isLock_Field(const std::string& fieldId, bool showToast) {
    return GetLock_Field(fieldId, showToast) != LockType::None;
}

// --- Quests ---

ContentLocks::LockType ContentLocks::GetQuestLock(ContentLockType quests, ContentType chapter) {
    // A ContentType outside the quest chapters gives None, so callers that must refuse those have
    // to test isQuestType themselves, as isAble_Quest does.
    return ContentTypeUtil::isQuestType(chapter) ? lockCheck(quests, numberOf(chapter)) : LockType::None;
}
ContentLocks::LockType ContentLocks::GetQuestLock(ContentLockType quests, int32_t chapter) {
    return lockCheck(quests, toText(chapter));
}
ContentLocks::LockType ContentLocks::GetLockWithQuest(QuestCategory category, ContentType chapter) {
    // Every category except NpcQuest and Daily is looked up as a main quest.
    const ContentLockType quests = category == QuestCategory::NpcQuest ? ContentLockType::NpcQuest
                                   : category == QuestCategory::Daily  ? ContentLockType::DailyQuest
                                                                       : ContentLockType::MainQuest;
    return GetQuestLock(quests, chapter);
}

bool ContentLocks::isLock_MainQuest(ContentType chapter) {
    // The comparison is exact: a chapter with the state Disable is not locked here, so false does
    // not mean open. Compare GetQuestLock with None to learn that.
    return checkQuest(ContentLockType::MainQuest, chapter, LockType::Lock);
}
bool ContentLocks::isDisable_MainQuest(ContentType chapter) {
    return checkQuest(ContentLockType::MainQuest, chapter, LockType::Disable);
}
bool ContentLocks::isLock_DailyQuest(ContentType chapter) {
    return checkQuest(ContentLockType::DailyQuest, chapter, LockType::Lock);
}
bool ContentLocks::isDisable_DailyQuest(ContentType chapter) {
    return checkQuest(ContentLockType::DailyQuest, chapter, LockType::Disable);
}
bool ContentLocks::isLock_NpcQuest(int32_t chapter) {
    return checkQuest(ContentLockType::NpcQuest, chapter, LockType::Lock);
}
bool ContentLocks::isDisable_NpcQuest(int32_t chapter) {
    return checkQuest(ContentLockType::NpcQuest, chapter, LockType::Disable);
}
bool ContentLocks::isLock_NpcQuestAll() {
    // Asks about the quests of people as a whole, by the text "0"; a single chapter 3 would be
    // asked by "3".
    return lockCheck(ContentLockType::NpcQuest, "0") == LockType::Lock;
}

bool ContentLocks::isAble_Quest(int32_t questId) {
    const QuestData* const quest = Data::QuestTable()->Get(questId);
    // An unknown quest counts as closed.
    if (!quest) return false;
    const bool isMain = quest->category == QuestCategory::Main;
    if (!isMain && quest->category != QuestCategory::Daily) return true;
    const ContentType chapter = ContentTypeUtil::GetContentTypeByQuestChapter(quest->chapter);
    // The type test is needed because GetQuestLock answers None for a chapter without a quest
    // ContentType, which would otherwise pass as open.
    return ContentTypeUtil::isQuestType(chapter) &&
           GetLockWithQuest(quest->category, chapter) == LockType::None;
}

bool ContentLocks::check(ContentType content, bool checkTicket, bool showToast) {
    const auto* const store = ContentsUnlockStore::Instance.get();
    UnlockParamType reason{};
    // Only the state Lock refuses. Without a store this step is skipped and the locks alone
    // decide.
    if (store && store->getState(content, checkTicket, reason) == ContentLockState::Lock) {
        if (showToast) ShowLockedMsg(content, reason);
        return false;
    }
    return get().GetLock(content, showToast) == LockType::None;
}

void ContentLocks::ShowLockedMsg(ContentType contentType, UnlockParamType lockedType) {
    // For None the key is ToastKey::Null.
    Toast::ShowMsg(reasonOf(contentType, lockedType));
}

} // namespace game
