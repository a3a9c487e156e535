/*
 * Finds the next daily quest of a chapter and sets the hero to work on it. One he already holds is
 * activated, otherwise the first uncleared one is asked of the server, and once all are cleared he
 * hunts instead. StartDailyQuestAuto is where the other starters end up, and it is entered again
 * after a lost connection or when the walk to a hunting field is over. No state is kept between
 * calls: team, quest log and present field are read anew, so beginning again does no harm to what
 * was already done.
 */
#include "client/battle/control/quests/AutoDailyQuest.h"

#include <algorithm>

#include "client/battle/control/HeroController.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/Refusals.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/Session.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/toasts/Toast.h"
#include "core/log/Logger.h"
#include "core/random/MersenneTwister.h"
#include "core/text/NumberText.h"
#include "data/field/FieldTable.h"
#include "data/field/spawns/SpawnInfoTable.h"
#include "data/framework/Data.h"
#include "data/quests/QuestTable.h"
#include "messages/quests/QuestLog.h"

namespace game {

// --- Fields and chapters ---

int32_t AutoDailyQuest::GetChapterByFieldIdExceptCamp2(std::string_view fieldId) {
    // The numbers of fields and chapters run apart, so they are shifted in two ranges: "forest" is
    // 1, "camp" is 2, "forest2" to "forest13" are 3 to 14, and "forest17" to "forest29" are 16 to
    // 28. So "forest5" gives 6 and "forest20" gives 19, while "forest15" and "camp2" give
    // noChapter.
    constexpr std::string_view forest = "forest";
    if (fieldId == forest) return 1;
    if (fieldId == "camp") return 2;
    int32_t number = 0;
    // The bare name has returned above, so at least one character is left to parse.
    if (!fieldId.starts_with(forest) || !tryParse(fieldId.substr(forest.size()), number)) return noChapter;
    if (number >= 2 && number <= 13) return number + 1;
    return number >= 17 && number <= 29 ? number - 1 : noChapter;
}
int32_t AutoDailyQuest::GetCurrentFieldChapter() {
    return GetChapterByFieldIdExceptCamp2(CurrentBattle::getFieldId());
}

std::string AutoDailyQuest::GetRecommendedFieldId(int32_t level) {
    const SpawnInfoData* best = nullptr;
    // The highest groupId that is not above the level wins, and of equals the first stays. With
    // groups 10, 20 and 30, a hero of level 25 gets the field of 20. Fields without a chapter are
    // passed over, as no daily quest could be looked up for them.
    for (const SpawnInfoData* const spawn : Data::SpawnInfoTable()->GetAll()) {
        const bool fits =
            spawn->groupId <= level && GetChapterByFieldIdExceptCamp2(spawn->fieldId) != noChapter;
        if (fits && (!best || spawn->groupId > best->groupId)) best = spawn;
    }
    return best ? std::string(best->fieldId) : std::string();
}
int32_t AutoDailyQuest::GetRecommendedChapter(int32_t level) {
    return GetChapterByFieldIdExceptCamp2(GetRecommendedFieldId(level));
}

int32_t AutoDailyQuest::GetCurrentFieldGroupIdMax(bool mustStayChapterField) {
    int32_t highest = -1;
    // The same -1 as for a field without monsters, so a caller cannot tell the two apart.
    if (mustStayChapterField && GetCurrentFieldChapter() == noChapter) return highest;
    for (const SpawnInfoData* const spawn :
         Data::SpawnInfoTable()->getDatasOfField(CurrentBattle::getFieldId())) {
        highest = std::max(highest, spawn->groupId);
    }
    return highest;
}

std::optional<Vector3> AutoDailyQuest::GetFieldSpawnPositionNpcId(std::string_view fieldId) {
    const FieldData* const field = Data::FieldTable()->Get(fieldId);
    const auto areas =
        field ? field->findNpcs(NpcType::MonsterSpawnArea) : std::vector<const NpcPointData*>();
    // An unknown field and one without areas end alike here. The pick below needs at least one
    // entry.
    if (areas.empty()) return {};
    return areas[MersenneTwister::instance.Next(0, static_cast<int32_t>(areas.size()))]->pos;
}

// --- When all are done ---

void AutoDailyQuest::StartAutoBattle() {
    if (IBattleUI::instance) IBattleUI::instance->startAutoBattle();
}

static void goHunting() {
    HeroController* const hero = HeroController::current();
    const std::string field = AutoDailyQuest::GetRecommendedFieldId(Session::instance()->getHeroLevel());
    const auto area = AutoDailyQuest::GetFieldSpawnPositionNpcId(field);
    if (!hero || !area) return Logger::Error("No field to hunt in: " + field);
    // A walk that has failed in the field where it began would fail again at once, so that ends it.
    const auto arrived = [from = CurrentBattle::getFieldId()](bool completed) {
        // Coming back in through the quests lets the new field's own chapter go first. If that one
        // is cleared too, endChapter finds the hero in its field and starts the hunt there.
        if (completed || CurrentBattle::getFieldId() != from) AutoDailyQuest::StartCurrentChapterDailyQuest();
    };
    hero->ResetAutoAction();
    hero->moveTo(field, *area, 3, false, arrived);
}

static void endChapter(int32_t chapter) {
    if (ContentLocks::get().isLock(ContentLockType::StartAutoBattleWhenFinishDailyQuest, true)) {
        return Toast::ShowMsg(Toast::Key("dailyquest_allclear"));
    }
    Toast::ShowMsg(Toast::Key("dailyquest_allclear_startAutoBattle"));
    // With chapter 3 cleared, a hero in "forest2" hunts on the spot, while one in "camp" (chapter
    // 2) is sent to the field recommended for his level.
    chapter == AutoDailyQuest::GetCurrentFieldChapter() ? AutoDailyQuest::StartAutoBattle() : goHunting();
}

// --- The next one ---

static Routine beginWhenBack(int32_t chapter) {
    co_await FieldBattleSceneParam::untilBack();
    // A quest that has become active during the wait is left alone.
    if (!QuestManager::instance().activeQuest()) AutoDailyQuest::StartDailyQuestAuto(chapter);
}

// Begins again for who has lost the connection: what he has asked for may have been done or not.
static void goOnAfter(const ReqError& error, int32_t chapter) {
    GameClient* const client = GameClient::Instance;
    // A refusal is an answer, so it ends the matter here. Other errors leave the outcome open, and
    // the quest log read after the wait shows what was done.
    if (!isRefused(error) && client) client->startForLife(beginWhenBack(chapter));
}

static void accept(const QuestData& quest) {
    NetMsg::AcceptQuest request;
    request.questId = quest.id;
    const auto accepted = [](const NetMsg::AcceptQuest::Result& reply) {
        // The team is asked for again, as it may be gone by the time the reply comes.
        if (reply.info && Session::getTeamInfo()) QuestManager::instance().activateQuest(reply.info, false);
    };
    NetMsgExtension::Request(request, NetMsgExtension::OnResult<NetMsg::AcceptQuest>(accepted),
                             [chapter = quest.chapter](const ReqError& error) { goOnAfter(error, chapter); });
}

// Gives up a quest to make room, as there can only be three. The next one is tried whatever the server says.
static void dropFirstAndAccept(int32_t dropped, const QuestData& next) {
    NetMsg::DropQuest request;
    request.questId = dropped;
    // Both callbacks hold the next quest by reference, so its table entry has to outlive the
    // request.
    const auto done = [&next](const NetMsg::DropQuest::Result&) { accept(next); };
    const auto failed = [&next](const ReqError& error) {
        isRefused(error) ? accept(next) : goOnAfter(error, next.chapter);
    };
    NetMsgExtension::Request(request, NetMsgExtension::OnResult<NetMsg::DropQuest>(done), failed);
}

void AutoDailyQuest::StartDailyQuestAuto(int32_t chapter) {
    const TeamInfo* const team = Session::getTeamInfo();
    if (!team || ContentLocks::get().isLock(ContentLockType::StartDailyQuestAuto, false)) return;
    const auto& log = team->quest;
    const auto ofChapter = [=](const auto& quest) {
        return quest->data() && quest->data()->chapter == chapter;
    };
    // A quest already held goes before a new one. It also means that below this point the log has
    // no quest known to be of this chapter, so one that is dropped does not come from it.
    const auto held = std::ranges::find_if(log.quests, ofChapter);
    if (held != log.quests.end()) return QuestManager::instance().activateQuest(*held, false);

    const auto all = Data::QuestTable()->GetChaptersDailyQuestList(chapter);
    const auto next =
        std::ranges::find_if(all, [&](const QuestData* quest) { return !log.HasCleared(*quest); });
    if (next == all.end()) return endChapter(chapter);
    // The server refuses one that is not for his level: nothing is given up for it.
    const bool isForHim = (*next)->checkLevel(team->level());
    // With two daily quests held, the next is simply accepted. With three, the first must go,
    // unless the next is above his level.
    if (log.countDailyQuests() < 3 || !isForHim) return accept(**next);
    // The count above vouches for a daily quest in the log, so the result is used without a test
    // for the end.
    const auto first = std::ranges::find(log.quests, QuestCategory::Daily, &QuestInfo::category);
    dropFirstAndAccept((*first)->questId, **next);
}

void AutoDailyQuest::StartCurrentChapterDailyQuest() {
    if (CurrentBattle::getFieldId().empty()) {
        return Logger::Error("StartCurrentChapterDailyQuest - fieldId is null!");
    }
    StartDailyQuestAuto(GetCurrentFieldChapter());
}

void AutoDailyQuest::StartRecommendedDailyQuestAuto(int32_t level) {
    // When no field suits the level, the chapter is noChapter (-1), and the maximum turns that
    // into chapter 1.
    StartDailyQuestAuto(std::max(GetRecommendedChapter(level), 1));
}

} // namespace game
