/*
 * Shows the progress of work on a target and then what it has brought. Harvesting, mining and
 * fishing use a layout with the job's level and experience, all other work a plain bar. show()
 * finds the resource and the text, clears the last work's remains through begin() and starts the
 * coroutine that fills the bar. hide() stops it and, after success, shows the find and moves the
 * experience bar, at whose end the widget switches itself off. SetItem() has to come before that
 * hide(), and data_ is the current resource, or null if there is none.
 */
#include "client/hud/control/HarvestWidget.h"

#include <algorithm>

#include "battle/entities/EntityType.h"
#include "battle/entities/Npc.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/net/session/Session.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/math/MathHelper.h"
#include "data/characters/levels/LevelTable.h"
#include "data/craft/ResourceTable.h"
#include "data/field/points/NpcPointData.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"
#include "records/team/items/MaterialSchema.h"
#include "state/rewards/RewardInfo.h"

namespace game {

AUTHORED(HarvestWidget, Component, textWidthMargin, objJob, objOther, sliderOther, rtSliderOhter,
         tmpOtherSystemMsg, sliderJob, sliderJobExp, imgJobIcon, tmpJobSystemMsg, tmpJobLevel, resourceIcon,
         optional(tmpItemCount), texPathFishing, texPathHerbalism, texPathMining)

using Work = ResourceData::ResourceType;

// Decides both which layout is shown and which slider UpdateAsync() fills, so the two agree.
static bool trainsJob(const ResourceData* data) {
    return data && (data->type == Work::harvest || data->type == Work::mine || data->type == Work::fishing);
}

// --- He begins ---

// A tower that guilds fight for is no point in the field either, but has that point's text. A flag has none.
static std::string workOn(const Entity& target) {
    const bool isTower = target.entityType() == EntityType::SkyLightTower;
    return isTower ? LocalStringMgr::getString("toasts", "castlebattletower.buinding") : std::string();
}

void HarvestWidget::show(float harvestTime, const Entity& target, const std::string& harvestMsg) {
    const auto* const npc = dynamic_cast<const Npc*>(&target);
    const NpcPointData* const point = npc ? npc->npcPointData() : nullptr;
    // Without a point there is no resource to look up, so the plain layout takes over. A message
    // from the caller goes before the tower's text.
    if (!point) return show(harvestTime, harvestMsg.empty() ? workOn(target) : harvestMsg);
    doShow(*point, harvestMsg);
    // Has to follow doShow(): begin() in there stops progress_, and the coroutine chooses its
    // slider by data_.
    progress_ = startForLife(UpdateAsync(harvestTime));
}

void HarvestWidget::show(float harvestTime, const std::string& msg) {
    // Otherwise the last resource would choose the slider and the picture for this work too.
    data_ = nullptr;
    begin();
    showOther(msg);
    progress_ = startForLife(UpdateAsync(harvestTime));
}

void HarvestWidget::begin() {
    // When the last work's animation ends it switches the widget off, which must not happen in the
    // middle of new work. So it goes first, and the widget is switched on last.
    jobExp_.Destroy();
    questIsDone_ = false;
    progress_.stop();
    objJob->setActive(false);
    objOther->setActive(false);
    resourceIcon->object()->setActive(false);
    EngineHelper::setActive(tmpItemCount, false);
    object()->setActive(true);
}

void HarvestWidget::doShow(const NpcPointData& point, std::string message) {
    const auto* const resources = Data::GetTable<ResourceTable>();
    data_ = resources ? resources->Get(point.resourceId) : nullptr;
    // The caller's message comes first, then the text for the resource's type, then the tower's.
    // If none applies the message stays empty.
    if (message.empty() && data_) {
        const std::string key = format("harvest.{0}", toText(data_->type));
        message = LocalStringMgr::getString("toasts", key);
    } else if (message.empty() && point.npcType == NpcType::CastleBattleTowerPoint) {
        message = LocalStringMgr::getString("toasts", "castlebattletower.buinding");
    }
    begin();
    if (trainsJob(data_)) {
        showJob(message);
    } else {
        showOther(message);
    }
}

void HarvestWidget::showOther(const std::string& message) {
    objOther->setActive(true);
    sliderOther->setQuietly(0);
    tmpOtherSystemMsg->setText(message);
    // Measured after the text was set: a text 120 wide with a margin of 30 makes the bar 150 wide,
    // while its height stays.
    GUIHelper::setSize(rtSliderOhter, tmpOtherSystemMsg->preferredWidth() + textWidthMargin,
                       rtSliderOhter->size().y);
}

// Needs data_, which trainsJob() has tested before this is called.
void HarvestWidget::showJob(const std::string& message) {
    objJob->setActive(true);
    sliderJob->setQuietly(0);
    // What is left after fishing and mining can only be harvesting here.
    GUIHelper::setSprite(imgJobIcon, data_->type == Work::fishing ? texPathFishing
                                     : data_->type == Work::mine  ? texPathMining
                                                                  : texPathHerbalism);
    showJobLevel();
    // At the highest level the bar is full, whatever the rate says.
    sliderJobExp->setQuietly(isMaxLevel() ? 1 : jobExpRate());
    tmpJobSystemMsg->setText(message);
}

// --- The job that it trains ---

void HarvestWidget::showJobLevel() {
    const TeamInfo* const team = Session::getTeamInfo();
    const std::string name = LocalStringMgr::getString("jobnames", toText(data_->job));
    tmpJobLevel->setText(format("{0} Lv.{1}", name, team ? team->team.GetJobLevel(data_->job) : 1));
}
// Also false while the team or the level table is missing; the bar then follows jobExpRate().
bool HarvestWidget::isMaxLevel() const {
    const TeamInfo* const team = Session::getTeamInfo();
    const auto* const levels = Data::GetTable<LevelTable>();
    return team && levels && team->team.GetJobLevel(data_->job) >= levels->GetMaxLevel("job");
}
float HarvestWidget::jobExpRate() const {
    const TeamInfo* const team = Session::getTeamInfo();
    return team ? team->team.GetJobExpRate(data_->job) : 0;
}

// --- He works ---

Routine HarvestWidget::UpdateAsync(float harvestTime) {
    // Without a duration there is nothing to fill, and the division below would be by zero.
    if (harvestTime <= 0) co_return;
    // Counted from the start in real time and not summed up by frames: 1.5 seconds into work of 3
    // the bar stands at 0.5.
    const double from = FrameLoop::realTime();
    Slider& slider = trainsJob(data_) ? *sliderJob : *sliderOther;
    // The slider may be gone after a wait, so it is tested in each round. When the time is up the
    // bar stays full, and the loop runs on until progress_ is stopped.
    for (const Ref gauge(&slider); gauge;) {
        const auto worked = static_cast<float>(FrameLoop::realTime() - from);
        gauge->setQuietly(MathHelper::Clamp01(worked / harvestTime));
        co_await nextFrame();
    }
}

// --- He ends ---

void HarvestWidget::hide(bool finished, bool success) {
    progress_.stop();
    // An experience bar still moving from earlier work is allowed to finish, so neither a failed
    // nor a repeated end cuts it short. Once FinishedQuest() was called it no longer counts: a
    // failure hides the widget at once, and a success starts the animation anew.
    const bool grows = jobExp_.Running() && !questIsDone_;
    if (!finished || !success) {
        if (!grows) object()->setActive(false);
        return;
    }
    object()->setActive(true);
    if (!object()->active()) return object()->setActive(false); // behind a window nothing would end it
    showFound();
    sliderJob->setQuietly(1);
    EngineHelper::setActive(tmpItemCount, true);
    if (grows) return;
    jobExp_.Destroy();
    questIsDone_ = false;
    // The half second is for the movement of the bar alone; the pauses in CoJobExp() are added to
    // it.
    jobExp_ = GlobalRoutine::Get(this, CoJobExp(0.5f));
    // The widget may be gone when the routine ends, so it is held as a Ref and tested.
    jobExp_.Finished([self = Ref(this)](bool) {
        if (self) self->object()->setActive(false);
    });
}

void HarvestWidget::SetItem(const RewardInfo* rewardInfo) {
    // Only the first stack counts. A null or empty reward clears what an earlier one has left.
    const bool hasStack = rewardInfo && !rewardInfo->materials->empty();
    caught_ = hasStack ? rewardInfo->materials->front()->data() : nullptr;
}

// Shows the picture of the fish that he has caught, or of what he has gathered.
void HarvestWidget::showFound() {
    // Taken out as it is read, so the same catch is not shown again after the next work.
    const ItemData* const caught = std::exchange(caught_, nullptr);
    const bool isCatch = data_ && data_->type == Work::fishing;
    const TeamInfo* const team = Session::getTeamInfo();
    if (isCatch && caught && team) {
        // A catch is an item whose icon depends on the hero's race, while other resources carry
        // their icon in their own data.
        GUIHelper::setSprite(resourceIcon, ItemDescTool::getIcon(*caught, team->raceType()));
    } else if (data_ && !isCatch) {
        GUIHelper::setSprite(resourceIcon, data_->icon);
    }
    resourceIcon->object()->setActive(data_);
}

// Lets the next hide() overrule an animation that is still running; begin() takes this back.
void HarvestWidget::FinishedQuest() {
    questIsDone_ = true;
}
void HarvestWidget::onDisable() {
    if (jobExp_.Running()) object()->setActive(false); // what would hide it ends here
    resourceIcon->object()->setActive(false);
}

// Moves evenly: from 0.2 to 0.6 the bar stands at 0.4 after half the time. The last step sets the
// exact end, also when time is 0 and the loop never runs.
Routine HarvestWidget::moveJobExp(float from, float to, float time) {
    for (float elapsed = 0; elapsed < time; elapsed += FrameLoop::deltaTime()) {
        sliderJobExp->setQuietly(MathHelper::Lerp(from, to, elapsed / time));
        co_await nextFrame();
    }
    sliderJobExp->setQuietly(to);
}

// Moves the bar of the job's experience. With a new level it runs to the top and begins again from the
// bottom. Work that trains no job does not show that bar, but what it has found for as long.
Routine HarvestWidget::CoJobExp(float time) {
    if (!data_) co_return;
    // The bar still stands where it was before the work, while the team is asked for its present
    // rate. A lower rate than the one shown is taken for a new level.
    const float from = sliderJobExp->value(), to = jobExpRate();
    if (to >= from) {
        co_await moveJobExp(from, to, time);
        co_await seconds(1);
        co_return;
    }
    // From 0.75 to 0.25 of the next level is a way of 0.5. With a time of 0.5, toTop is 0.5 * 0.25
    // / 0.5 = 0.25, which leaves 0.25 for the rest, so both parts move at the same speed. The way
    // is 0 only from a full bar to an empty one, where the division has to be avoided.
    const float way = 1 - from + to;
    const float toTop = way > 0 ? time * (1 - from) / way : 0;
    co_await moveJobExp(from, 1, toTop);
    // The label changes while the bar is at the top, between the two movements.
    showJobLevel();
    // Beyond the highest level there is nothing to fill, so the bar stays full and rests longer.
    if (isMaxLevel()) {
        co_await seconds(2);
        co_return;
    }
    co_await moveJobExp(0, to, time - toTop);
    co_await seconds(1);
}

} // namespace game
