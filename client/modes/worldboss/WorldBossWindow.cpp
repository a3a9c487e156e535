/*
 * Lists the world bosses that can be chosen and shows the chosen one with its times, rewards and
 * the way in. Selection is kept as an index into stages_ and as a pointer to the data found there.
 * DoInvalidate reads the list anew, resolves the index and rebuilds the contents only if the
 * pointer has changed. A routine keeps the text on whether the boss can be entered up to date, and
 * entering itself is a request to the server.
 */
#include "client/modes/worldboss/WorldBossWindow.h"

#include <algorithm>

#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldRewardTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/WorldBossData.h"
#include "data/field/spawns/SpawnInfoTable.h"
#include "data/presentation/ImgTable.h"
#include "messages/dungeons/WorldBoss.h"

namespace game {

AUTHORED(WorldBossWindow, BattleWindow, optional(imgWindowBg), m_title,
         rows<WorldBossTimeStage>(m_timeStageGrid), m_countOfUserAllowed, m_stateOfUserAllowed, m_viewReward,
         m_enterPlay, objRewardInfo)
AUTHORED(WorldBossTimeStage, Component, bossImg, selected, bosslock, bossName, openTime)

static std::string bossNameOf(const WorldBossData& data) { // empty without one
    const SpawnPointData* const boss = data.getBoss();
    return boss ? MonsterDescTool::BuildName(boss->race()) : std::string();
}

// A field without an info entry counts as open.
static bool isClosed(const WorldBossData& data) {
    const FieldInfoData* const info = Data::FieldInfoTable()->Get(data.id);
    return info && (info->isDevelopState() || ContentLocks::get().isLock_Field(data.id, false));
}

// --- Open and closed ---

void WorldBossWindow::onCreate() {
    BattleWindow::onCreate();
    onClick(m_enterPlay, [this] { OnEnterPlay(); });
    // Given as a function, so that the offer is built from the boss selected when it is called.
    objRewardInfo->openBy(m_viewReward, [this] { return rewards(); });
}
void WorldBossWindow::onEnable() {
    start(UpdateUserAllowed());
}

// Forgets the selection before the base class acts. Otherwise ApplySelectedTimeStage could find
// the same boss again, and DoInvalidate would leave the old contents in place.
void WorldBossWindow::Show(bool show) {
    m_selectedTimeStageData = nullptr;
    m_selectedTimeStageIndex = AUTO_SELECTED_TIME_STAGE_INDEX;
    if (show) GUIHelper::setNativeSizeWithScale(imgWindowBg, false);
    BattleWindow::Show(show);
}

// --- The bosses ---

static std::vector<const WorldBossData*> stages() {
    std::vector<const WorldBossData*> found;
    for (const FieldInfoData* const info : Data::FieldInfoTable()->GetAll()) {
        if (info->contentType != ContentType::Battle_WorldBoss) continue;
        // Only Disable takes a boss off the list. One with another lock stays in it and can be
        // looked at.
        const auto lock = ContentLocks::get().GetLock_Field(info->id, false);
        const auto* const data = dynamic_cast<const WorldBossData*>(Data::FieldTable()->Get(info->id));
        if (data && lock != ContentLocks::LockType::Disable) found.push_back(data);
    }
    return found;
}

// Turns the index into data. The automatic -1 has to become 0 first, because as an unsigned number
// it would lie beyond any list. An index past the end, such as 2 with two bosses or 0 with none,
// gives null and the result false.
bool WorldBossWindow::ApplySelectedTimeStage() {
    if (m_selectedTimeStageIndex == AUTO_SELECTED_TIME_STAGE_INDEX) m_selectedTimeStageIndex = 0;
    const auto index = static_cast<std::size_t>(m_selectedTimeStageIndex);
    const WorldBossData* const last =
        std::exchange(m_selectedTimeStageData, index < stages_.size() ? stages_[index] : nullptr);
    return m_selectedTimeStageData && m_selectedTimeStageData != last;
}

void WorldBossWindow::DoInvalidate() {
    stages_ = stages();
    if (!ApplySelectedTimeStage()) return;
    const WorldBossData& chosen = *m_selectedTimeStageData;
    setRule(chosen.id);
    m_timeStageGrid->SetData<WorldBossTimeStage>(stages_, [this](const auto* stage, WorldBossTimeStage& row) {
        // The row keeps its position by value, as the index is what OnSelectedTimeStage takes.
        const auto index = static_cast<int32_t>(std::ranges::find(stages_, stage) - stages_.begin());
        row.Set(*stage, stage == m_selectedTimeStageData, [=, this] { OnSelectedTimeStage(index); });
    });
    ApplyUserAllowed();
    const std::string name = bossNameOf(chosen);
    m_title->setText(name.empty() ? "<null>" : name);
    objRewardInfo->follow();
    BattleWindow::DoInvalidate();
}

void WorldBossWindow::OnSelectedTimeStage(int32_t index) {
    m_selectedTimeStageIndex = index;
    DoInvalidate();
}
// A field that isn't in the fresh list leaves the selection as it was.
void WorldBossWindow::SelectField(const FieldData& fieldData) {
    stages_ = stages(); // it may have been opened for that
    const auto found = std::ranges::find(stages_, &fieldData);
    if (found != stages_.end()) OnSelectedTimeStage(static_cast<int32_t>(found - stages_.begin()));
}

void WorldBossTimeStage::Set(const WorldBossData& data, bool select, std::function<void()> callback) {
    // The highest level among the field's spawns stands before the name: 40 and 45 give "Lv.45".
    // With no spawn, or none above 0, the name stands alone.
    int32_t level = 0;
    for (const SpawnInfoData* const each : Data::SpawnInfoTable()->getListOfField(data.id))
        level = std::max(level, each->level);
    const std::string name = bossNameOf(data);
    bossName->setText(level > 0 ? format("Lv.{0} {1}", level, name) : name);
    const auto [seconds, day] = TimeUtil::getSecsOfDay();
    const PeriodOfDay* const next = Data::FieldInfoTable()->GetNearestPeriod(data.id, seconds, day);
    openTime->setText(next ? TimeUtil::GetPeriodString(*next) : "");
    GUIHelper::setSprite(bossImg, Data::ImgTable()->getFieldImg(data.id));
    selected->setActive(select);
    bosslock->setActive(isClosed(data));
    // What a closed one brings can still be seen.
    onClick(this, [&data, callback = std::move(callback)] {
        if (isClosed(data)) Toast::ShowMsg(Toast::Key("contents.locked.develop"));
        callback();
    });
}

// --- Who can go there now ---

bool WorldBossWindow::GetEventState(const WorldBossData& data) {
    const auto [seconds, day] = TimeUtil::getSecsOfDay();
    return Data::FieldInfoTable()->GetAvailablePeriod(data.id, seconds, day);
}

// Applies the state first and waits afterwards, so the text is right at once and then follows a
// period's start or end within about a tenth of a second.
Routine WorldBossWindow::UpdateUserAllowed() {
    for (;; co_await seconds(0.1f)) ApplyUserAllowed();
}
void WorldBossWindow::ApplyUserAllowed() {
    if (!m_selectedTimeStageData) return;
    GUIHelper::setFormat(m_countOfUserAllowed, m_selectedTimeStageData->maxUserPerInstance());
    const bool isOpen = GetEventState(*m_selectedTimeStageData);
    m_stateOfUserAllowed->setText(textOf("WorldBossWindow", isOpen ? "entering" : "waiting"));
}

// Checks here only that a boss is chosen and not closed. The period isn't tested, so a click while
// "waiting" is shown still sends the request, and the answer decides.
void WorldBossWindow::OnEnterPlay() {
    if (!m_selectedTimeStageData) return;
    const WorldBossData& data = *m_selectedTimeStageData;
    if (isClosed(data)) return Toast::ShowMsg(Toast::Key("contents.locked.develop"));
    NetMsg::WorldBoss_Enter request;
    request.dungeonId = data.id;
    // This can't be -1 any more: the data is set only after ApplySelectedTimeStage has replaced
    // that value.
    request.dungeonIndex = m_selectedTimeStageIndex;
    // Uses the data and not the window. Success needs nothing here, while any other code becomes a
    // message with the guild level the field requires, or 0 without an info entry.
    ask(this, request, [&data](const NetMsg::WorldBoss_Enter::Result& reply) {
        if (reply.resultCode == NetMsg::WorldBoss_Enter::ResultCode::Success) return;
        const FieldInfoData* const info = Data::FieldInfoTable()->Get(data.id);
        Toast::ShowMsg(Toast::KeyWithParam2("worldboss_enter_failed", toText(reply.resultCode),
                                            {toText(info ? info->reqGuildLevel : 0)}));
    });
}

// --- What a boss brings ---

RewardInfoWidget::Offer WorldBossWindow::rewards() const {
    RewardInfoWidget::Offer offer;
    if (!m_selectedTimeStageData) return offer;
    offer.name = bossNameOf(*m_selectedTimeStageData);
    for (const RewardData* const each :
         Data::FieldRewardTable()->GetFieldRewards(m_selectedTimeStageData->id))
        offer.ids.push_back(each->id);
    return offer;
}

} // namespace game
