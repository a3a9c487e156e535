#include "client/ui/buttons/ContentLocks.h"

#include "client/assets/text/LocalStringMgr.h"
#include "client/ui/toasts/Toast.h"
#include "client/widgets/texts/QuestDescTool.h"
#include "core/generic/EnumUtil.h"
#include "core/text/TextUtil.h"
#include "data/framework/Data.h"
#include "data/quests/ContentsUnlockTable.h"
#include "data/quests/QuestTable.h"

namespace game {

// The level, chapter or quest that a condition asks for. Others have no number.
static int32_t wanted(ContentType contentType, UnlockParamType lockedType) {
    const auto* table = Data::ContentsUnlockTable();
    const ContentsUnlockData* row = table ? table->Get(contentType) : nullptr;
    return row ? row->getParamInt(lockedType) : 0;
}

static ToastKey lacksQuest(int32_t questId) {
    const auto* table = Data::QuestTable();
    const QuestData* quest = table ? table->Get(questId) : nullptr;
    return Toast::KeyWithParam("contents.locked.quest",
                               {quest ? quest->chapter : 0, QuestDescTool::BuildTitle(questId)});
}

static ToastKey reasonOf(ContentType contentType, UnlockParamType lockedType) {
    const auto value = [=] { return wanted(contentType, lockedType); };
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

bool ContentLocks::isLock_Field(const std::string& fieldId, bool showToast) {
    const LockType lock = fieldId.empty() ? LockType::None : lockCheck(ContentLockType::Map, fieldId);
    if (lock != LockType::None && showToast) {
        Toast::ShowMsg(Toast::Key("contents.locked." + toLower(toText(lock))));
    }
    return lock != LockType::None;
}

bool ContentLocks::isLock_NpcQuestAll() {
    return lockCheck(ContentLockType::NpcQuest, "0") == LockType::Lock;
}
bool ContentLocks::isDisable_NpcQuest(int32_t chapter) {
    return lockCheck(ContentLockType::NpcQuest, toText(chapter)) == LockType::Disable;
}
bool ContentLocks::isAble_Quest(int32_t questId) {
    const QuestData* const quest = Data::QuestTable()->Get(questId);
    if (!quest) return false;
    const bool isMain = quest->category == QuestCategory::Main;
    if (!isMain && quest->category != QuestCategory::Daily) return true;
    const ContentType chapter = ContentTypeUtil::GetContentTypeByQuestChapter(quest->chapter);
    if (chapter < ContentType::QuestChapter01 || chapter > ContentType::QuestChapter30) return false;
    const ContentLockType lock = isMain ? ContentLockType::MainQuest : ContentLockType::DailyQuest;
    return lockCheck(lock, toText(static_cast<int32_t>(chapter))) == LockType::None;
}

void ContentLocks::ShowLockedMsg(ContentType contentType, UnlockParamType lockedType) {
    Toast::ShowMsg(reasonOf(contentType, lockedType));
}

} // namespace game
