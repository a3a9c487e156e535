/*
 * Fills the quest rows beside the hero and turns a tap on a row into starting or stopping that
 * quest. A change reported by QuestManager drops the cached rows and invalidates the widget.
 * DoInvalidate then sorts the team's own quest vector, refreshes the grid and stacks the other
 * entries below it; the grid's data comes from count() and Set(), which both read quests(). In
 * fields and dungeons quests() is the team's whole list, in other battles a filtered copy that is
 * kept until team, level or field data changes. Apart from that, onFrame runs the timer of the
 * hint, and showing or hiding the hint invalidates the layout again.
 */
#include "client/hud/quests/QuestWidgetList.h"

#include <algorithm>

#include "client/battle/control/HeroController.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/hud/MainMenuWindow.h"
#include "client/hud/quests/QuestWidget.h"
#include "client/hud/quests/QuestWindow.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/stores/ContentsUnlockStore.h"
#include "client/news/events/SpecialInfoManager.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/windows/Window.h"
#include "core/log/Logger.h"
#include "data/field/FieldData.h"
#include "data/parameters/GameParameters.h"
#include "engine/loop/FrameLoop.h"
#include "engine/ui/Presses.h"

namespace game {

AUTHORED(QuestWidgetList, WidgetBase, rows<QuestWidget>(grid), guideShowTime, guideShowLevelMax, Btn_Hide,
         tweenObj, tweenMaximizePos, tweenMinimizePos, tweenEase, tweenDuration, dailyQuestRemainCount,
         specialQuestBtn, guide)

void QuestWidgetList::onCreate() {
    GUIHelper::AddButtonHandler(Btn_Hide, [this] { OnHide(); });
    GUIHelper::AddButtonHandler(dailyQuestRemainCount->object(), OnRefreshDailyInfo);
    GUIHelper::AddButtonHandler(specialQuestBtn, OnRefreshSpecialInfo);
    guide->setActive(false);
}
void QuestWidgetList::onEnable() {
    // Holds until the next DoInvalidate, which takes the button away again if the team's list is
    // empty or folded.
    EngineHelper::setActive(Btn_Hide, true);
    listen(QuestManager::instance().OnQuestChanged,
           [this](const QuestInfo*, const QuestTotalInfo&) { OnQuestChanged(); });
    OnQuestChanged(); // it does not listen while it is hidden
}
void QuestWidgetList::onDisable() {
    EngineHelper::setActive(Btn_Hide, false);
}
void QuestWidgetList::OnQuestChanged() {
    // An empty weak pointer locks to null, which differs from the present team, so the next
    // quests() filters again although team, level and field are the same.
    cachedTeam_.reset();
    Invalidate();
}

// --- Which quests ---

const FieldData* QuestWidgetList::fieldData() {
    return CurrentBattle::getFieldData();
}
bool QuestWidgetList::IsDailyQuest(const QuestData& quest) {
    return quest.category == QuestCategory::Daily;
}

// A dungeon named by the task decides alone, by its id. Without one the kind of task must fit the
// kind of battle: both ArenaWin and Arena go on in BattleType::Arena, and a kind that is not in
// the table fits no battle.
bool QuestWidgetList::IsQuestFor(const QuestInfo& questInfo, const FieldData& fieldData) {
    const QuestTask* const task = questInfo.task();
    if (!task) {
        Logger::Warning(format("quest task is null, id:{0}", questInfo.questId));
        return false;
    }
    if (!task->dungeonId.empty()) return task->dungeonId == fieldData.id;
    struct Content {
        QuestTaskType task;
        BattleType battle;
    };
    static constexpr Content contents[] = {{QuestTaskType::ExpDungeon, BattleType::ExpDungeon},
                                           {QuestTaskType::InfTowerDungeon, BattleType::InfTowerDungeon},
                                           {QuestTaskType::DailyDungeon, BattleType::DailyDungeon},
                                           {QuestTaskType::DatingDungeon, BattleType::DatingDungeon},
                                           {QuestTaskType::ArenaWin, BattleType::Arena},
                                           {QuestTaskType::Arena, BattleType::Arena},
                                           {QuestTaskType::GuildBattleWin, BattleType::GuildPvP},
                                           {QuestTaskType::GuildBattle, BattleType::GuildPvP},
                                           {QuestTaskType::ChaosDungeon, BattleType::ChaosDungeon},
                                           {QuestTaskType::ShowDownSingle, BattleType::ShowDown_Single},
                                           {QuestTaskType::BossDungeon, BattleType::BossDungeon}};
    const auto content = std::ranges::find(contents, task->type, &Content::task);
    // The test for the end comes first, since there is no entry to read when the kind was not
    // found.
    return content != std::end(contents) && content->battle == fieldData.type;
}

QuestWidgetList::Quests QuestWidgetList::ofBattle(const Quests& all, const FieldData& fieldData) {
    const auto isOfStage = [](const auto& quest) { return quest->category() == QuestCategory::BattleStage; };
    // One quest of the category BattleStage is enough to push out the others: of five quests with
    // two such, just these two are listed and IsQuestFor is not asked. The copy keeps the order of
    // the given list.
    const bool hasOwn = std::ranges::any_of(all, isOfStage);
    Quests found;
    std::ranges::copy_if(all, std::back_inserter(found), [&](const auto& quest) {
        return hasOwn ? isOfStage(quest) : IsQuestFor(*quest, fieldData);
    });
    return found;
}

const QuestWidgetList::Quests& QuestWidgetList::quests() const {
    // The result is a reference, so the empty list has to outlive the call.
    static const Quests none;
    const std::shared_ptr<TeamInfo> team = Session::HasInstance() ? Session::instance()->teamInfo : nullptr;
    if (!team) return none;
    const FieldData* const field = fieldData();
    // Here the caller gets the team's own vector, not a copy, so the sorting in DoInvalidate shows
    // in it at once.
    if (!field || field->isField() || field->isDungeon()) return team->quest.quests;
    // The team is held weakly so that this cache does not keep it alive. Once it is gone, lock()
    // gives null, which cannot equal the team at hand, and the rows are found anew.
    if (cachedTeam_.lock() != team || cachedFieldData_ != field || cachedTeamLevel_ != team->level()) {
        cachedTeam_ = team;
        cachedFieldData_ = field;
        cachedTeamLevel_ = team->level();
        quests_ = ofBattle(team->quest.quests, *field);
    }
    return quests_;
}

int32_t QuestWidgetList::count() const {
    return static_cast<int32_t>(quests().size());
}

void QuestWidgetList::Set(int32_t idx, SceneObject& obj, bool) {
    const Quests& rows = quests();
    const auto place = static_cast<std::size_t>(idx);
    auto* const row = obj.get<QuestWidget>();
    // The rows are read again here, and an index beyond them clears the row instead of reading
    // past the end. A negative index becomes a huge number and ends the same way.
    row->Set(place < rows.size() ? rows[place] : nullptr);
    row->callback = [this](const auto& quest) { OnQuestClicked(quest); };
}

// --- What it shows ---

void QuestWidgetList::DoInvalidate() {
    // The provider is handed over once; later passes only refresh the grid.
    if (!grid->HasData()) grid->SetData(this, false);
    TeamInfo* const team = Session::getTeamInfo();
    if (!team) return grid->object()->setActive(false);
    // This reorders the vector in the team itself, which other users of it see too. Being stable,
    // it leaves quests that compare as equal in their places, so rows do not swap without cause.
    std::ranges::stable_sort(team->quest.quests,
                             [](const auto& l, const auto& r) { return QuestInfo::compare(*l, *r); });
    // Asked after the sorting, so that rows which are filtered anew take over the new order.
    const bool hasRows = !quests().empty();
    grid->object()->setActive(hasRows);
    grid->Refresh(true);
    EngineHelper::setActive(Btn_Hide, hasRows && maximized_);
    showEntries(team->quest);
}

// Places the entries that are no quests, one below the other under the rows, and the hint beside them.
void QuestWidgetList::showEntries(const QuestTotalInfo& log) {
    const SceneObject* const rows = grid->Scroll() ? grid->Scroll()->object() : grid->object();
    // Hidden rows count as no height, so the entries move up to the top. DoInvalidate has to
    // switch the grid before it calls this.
    const float top = grid->object()->activeSelf() ? rows->get<Rect>()->size().y : 0;
    float height = top;
    // Sets an entry at the height reached so far; a hidden one adds nothing, so the next takes its
    // place. With rows 200 high and a daily entry of 40, that entry stands at -200 and the special
    // one at -240. With the daily one hidden, the special one stands at -200.
    const auto place = [&](SceneObject& entry, bool shown) {
        entry.setActive(shown);
        Rect& rect = Rect::of(entry);
        rect.anchoredPosition.y = -height;
        if (shown) height += rect.size().y;
    };
    SceneObject& daily = *dailyQuestRemainCount->object();
    const bool isInField = CurrentBattle::isInField();
    place(daily, isInField && !log.HasDailyQuest());
    place(*specialQuestBtn, isInField && !log.HasSpecialQuest() && SpecialInfoManager::isAbleSpecialQuest());
    // If an entry is shown, the hint moves right by the width of the daily one, so as not to cover
    // it; else it starts at the left edge, right under the rows.
    Rect& hint = Rect::of(*guide);
    hint.anchoredPosition = {height > top ? Rect::of(daily).size().x : 0, -top};
    // The hint stands beside the entries, so the taller of the two counts. With rows of 200,
    // entries down to 240 and a hint of 90, the height becomes 290.
    if (guide->activeSelf()) height = std::max(height, top + hint.size().y);
    // What a battle shows of its own comes last, below all of this.
    auto* const menu = getParent<MainMenuWindow>();
    if (menu && menu->underQuestList) {
        constexpr float gap = 6;
        // With this list at -50 and a height of 290, the y is -50 - 290 - 6 = -346.
        Rect::of(*menu->underQuestList).anchoredPosition.y =
            Rect::of(*object()).anchoredPosition.y - height - gap;
    }
}

// Somebody new to the game may not know that he can tap a quest.
void QuestWidgetList::updateGuide() {
    if (!Session::getTeamInfo()) return;
    const FieldData* const field = fieldData();
    const bool isTaught = field && field->type == BattleType::TutorialDungeon; // he hears there what to do
    const bool mayGo =
        !isTaught && IBattleUI::instance && IBattleUI::instance->heroController() && !quests().empty();
    // Whatever rules the hint out also sets the time back to zero, so the full wait begins again
    // afterwards. The highest level still counts: with 50 as the limit a hero of level 50 gets the
    // hint, one of 51 does not.
    if (!mayGo || QuestManager::instance().activeQuest() || mine().level() > guideShowLevelMax ||
        HeroController::getBehaviour()) {
        questNotActivatedTime_ = 0;
        return showGuide(false);
    }
    questNotActivatedTime_ += FrameLoop::deltaTime();
    if (questNotActivatedTime_ > guideShowTime) showGuide(true);
}
void QuestWidgetList::showGuide(bool shown) {
    // updateGuide calls this frame after frame with the same value; without this return each of
    // those calls would invalidate the widget.
    if (guide->activeSelf() == shown) return;
    guide->setActive(shown);
    Invalidate(); // what stands below it makes room
}
void QuestWidgetList::onFrame() {
    // Without a session even the base class gets no frame.
    if (!Session::HasInstance()) return;
    WidgetBase::onFrame();
    updateGuide();
}

// --- Taps ---

// In a dungeon the hero cannot go there by himself.
static void tellPlace(const QuestInfo& quest) {
    const FieldData* const field = QuestWidgetList::fieldData();
    const QuestTask* const task = quest.task();
    if (!field || !field->isDungeon() || !task) return;
    // The task's field goes before its dungeon. If neither is named, or he is there already,
    // nothing is said.
    const std::string& place = task->fieldId.empty() ? task->dungeonId.get() : task->fieldId.get();
    if (place.empty() || place == field->id) return;
    Toast::ShowMsg(Toast::KeyWithParam("quest.guide", {FieldDescTool::buildFieldName(place)}));
}

// How the player does what his hero cannot do by himself, if the game's texts have it.
static void tellHow(const QuestInfo& quest) {
    const QuestTask* const task = quest.task();
    // The key ends in the name of the task's kind, so a new kind gets its hint by a new text
    // alone, without a change here.
    const std::string key = task ? "quest.byhand." + toText(task->type) : std::string();
    const Text words = LocalStringMgr::getString("toasts", key, true);
    if (!words.empty()) Toast::ShowMsg(words);
}

// What opens its chapter, while that is locked: a scroll may lead there early.
static void tellLock(const QuestInfo& quest) {
    const QuestData* const data = quest.data();
    if (!data) return;
    const ContentType chapter = ContentTypeUtil::GetContentTypeByQuestChapter(data->chapter);
    const Maybe<UnlockParamType> reason = ContentsUnlockStore::lockedBy(chapter);
    if (reason.present()) ContentLocks::ShowLockedMsg(chapter, reason);
}

void QuestWidgetList::OnQuestClicked(const std::shared_ptr<QuestInfo>& quest) {
    // Returns before the quest is touched, so this tap neither starts nor stops one.
    if (!maximized_) return AnimateSlide(true);
    QuestManager& manager = QuestManager::instance();
    if (quest) {
        tellHow(*quest); // what follows may say instead why he cannot begin, or where
        tellLock(*quest);
    }
    // Must be asked before the manager is called, since both calls change which quest is active. A
    // row without a quest takes the other branch and passes null on.
    if (quest && QuestWidget::isActive(*quest)) {
        manager.DeactivateQuest();
    } else {
        manager.activateQuest(quest, false);
        PelandroMgr::EventCheck(PelandroMgr::AddEventType::CK_MainQuest);
        if (quest) tellPlace(*quest);
    }
    Presses::hasWaited(); // else the second tap of a double one would undo it
    Invalidate();
}

void QuestWidgetList::AnimateSlide(bool maximize) {
    // Two slides at once would both write x. The new one starts from where the old one stopped:
    // folded from 100 towards 10 and tapped at 60, the list slides from 60 back to 100.
    if (slideTween_) slideTween_->stop();
    maximized_ = maximize;
    EngineHelper::setActive(Btn_Hide, maximize);
    // Holds the object itself rather than this list, and looks at each step whether it is still
    // there. Only x changes; y and z stay as they are.
    const auto move = [object = tweenObj](float x) {
        if (!object) return;
        Vector3 place = object->localPosition();
        place.x = x;
        object->setLocalPosition(place);
    };
    slideTween_ = Tween::number(tweenObj.get(), tweenObj->localPosition().x,
                                maximize ? tweenMaximizePos : tweenMinimizePos, tweenDuration, move,
                                {.ease = tweenEase});
}

void QuestWidgetList::OnRefreshDailyInfo() {
    // The category arrives as the window's parameter, and QuestWindow::Show makes it the selected
    // tab.
    WindowManager::open<QuestWindow>(true, QuestCategory::Daily);
}
void QuestWidgetList::OnRefreshSpecialInfo() {
    WindowManager::open<QuestWindow>(true, QuestCategory::Special);
}
void QuestWidgetList::OnDailyQuestEmpty() {
    // There is one price for each reset, so their number is the limit: three prices mean three
    // resets.
    const auto resets = static_cast<int32_t>(Data::GameParameters()->dailyQuestResetPrices.size());
    Toast::ShowMsg(Toast::KeyWithParam("daily.maxresetcount", {resets}));
}

} // namespace game
