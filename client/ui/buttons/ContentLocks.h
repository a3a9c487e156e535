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
    virtual bool isLock(ContentLockType type, bool showToast);

    // BattleType: by the present field.
    GAME_NESTED_ENUM(LockType, None, Lock, Disable, BattleType)
    // One thing of a content: a field by its id, a chapter of quests by the number of its ContentType.
    virtual LockType lockCheck(ContentLockType, const std::string& /*subInfo*/) { return LockType::None; }
    // A whole content. With showToast a battle counts as locked, too, that the character has not reached yet.
    LockType GetLock(ContentType type, bool showToast);
    LockType GetLockWithQuest(QuestCategory category, ContentType type); // None for what is no chapter
    bool isLock_Field(const std::string& fieldId, bool showToast);
    // The quests of people: none at all, or not those of that chapter.
    bool isLock_NpcQuestAll();
    bool isDisable_NpcQuest(int32_t chapter);
    // Whether the chapter of a quest is open. Only the story and the daily quests can be closed by chapters.
    bool isAble_Quest(int32_t questId);
    // The town to which players go in place of a closed field.
    virtual std::string getSafeField(const std::string& fieldId) { return fieldId; }

    // Whether the character may enter a content now: he has reached it, with checkTicket has a ticket of the
    // day left, and nobody has closed it.
    static bool isOpen(ContentType content, bool checkTicket, bool showToast);
    // Tells the player in a toast why the character may not use a content yet; nothing for None.
    static void ShowLockedMsg(ContentType contentType, UnlockParamType lockedType);
};

} // namespace game
