#pragma once

#include <cstdint>
#include <string>

#include "core/generic/Enum.h"
#include "data/locks/ContentLockType.h"
#include "data/quests/ContentType.h"
#include "engine/device/Kit.h"

namespace game {

enum class QuestCategory : int32_t;
enum class UnlockParamType : int32_t;

// What the operators or the present field close. Nothing until somebody knows better. What the character has
// not reached yet is in ContentsUnlockStore.
class ContentLocks : public Kit<ContentLocks> {
public:
    GAME_NESTED_ENUM(LockType, None, Lock, Disable, BattleType) // BattleType: by the present field

    // One thing of a content: a field by its id, a chapter of quests by the number of its ContentType.
    virtual LockType lockCheck(ContentLockType, const std::string& /*subInfo*/) { return LockType::None; }

    // --- A whole content. With showToast the player reads why ---

    LockType GetLock(ContentLockType type, bool showToast);
    virtual bool isLock(ContentLockType type, bool showToast);
    bool isEnabled(ContentLockType type, bool showToast) { return !isLock(type, showToast); }
    LockType GetLock(ContentType type, bool showToast);
    // With showToast one counts as locked, too, that the character has not reached yet. None for what is no
    // battle.
    LockType GetLock_Battle(ContentType type, bool showToast);
    bool isLock_Battle(ContentType type, bool showToast);
    LockType GetLock_Field(const std::string& fieldId, bool showToast);
    bool isLock_Field(const std::string& fieldId, bool showToast);

    // --- Chapters of quests: MainQuest and DailyQuest have a ContentType for each, None for all others.
    // NpcQuest, the quests of people, counts them ---

    LockType GetQuestLock(ContentLockType quests, ContentType chapter);
    LockType GetQuestLock(ContentLockType quests, int32_t chapter);
    LockType GetLockWithQuest(QuestCategory category, ContentType chapter);
    bool checkQuest(ContentLockType quests, auto chapter, LockType expected) {
        return GetQuestLock(quests, chapter) == expected;
    }
    bool isLock_MainQuest(ContentType chapter);
    bool isDisable_MainQuest(ContentType chapter);
    bool isLock_DailyQuest(ContentType chapter);
    bool isDisable_DailyQuest(ContentType chapter);
    bool isLock_NpcQuest(int32_t chapter);
    bool isDisable_NpcQuest(int32_t chapter);
    bool isLock_NpcQuestAll();
    // Whether the chapter of a quest is open. Only the story and the daily quests can be closed by chapters.
    bool isAble_Quest(int32_t questId);

    // The town to which players go in place of a closed field.
    virtual std::string getSafeField(const std::string& fieldId) { return fieldId; }

    // Whether the character may enter a content now: he has reached it, and nobody has closed it.
    static bool isOpen(ContentType content) { return check(content, false, false); }
    // The same for a player who wants to: a toast tells him why not.
    static bool mayEnter(ContentType content) { return check(content, false, true); }
    // What both ask. With checkTicket he also needs a ticket of the day.
    static bool check(ContentType content, bool checkTicket, bool showToast);
    // Tells the player in a toast why the character may not use a content yet; nothing for None.
    static void ShowLockedMsg(ContentType contentType, UnlockParamType lockedType);
};

} // namespace game
