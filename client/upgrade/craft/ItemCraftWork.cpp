// What the craft window asks the server for, and how players see it being made.
#include <cmath>

#include "client/app/sound/SoundPlayer.h"
#include "client/net/LostLine.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/craft/ItemCraftWindow.h"
#include "data/characters/levels/LevelTable.h"
#include "data/craft/CraftData.h"
#include "engine/loop/FrameLoop.h"
#include "messages/inventory/ItemCheats.h"
#include "state/craft/Crafting.h"

namespace game {

using namespace NetMsg;

void ItemCraftWindow::OnCraftButton() {
    if (!selected_) return;
    const Crafting work{*selected_, static_cast<int32_t>(countSlider->value())};
    const bool canPay = mine().hasPoint(selected_->priceType, work.price());
    // All of this is checked before the request goes out: the skill, material for at least one
    // piece, and the price of the whole count.
    if (!Crafting::isSkilled(mine(), *selected_) || CalcCraftableCount() < 1 || !canPay) return;
    if (ContentLocks::get().isLock(ContentLockType::Craft, true)) return;
    CraftItem request;
    request.itemType = selected_->id;
    request.count = work.count;
    RequestCraftItem(request);
}

void ItemCraftWindow::RequestCraftItem(const CraftItem& request) {
    // Has to be read before asking. When the answer is here, stateOf gives the new level, and the
    // gain could no longer be worked out. selected_ must not be null.
    const JobState before = stateOf(selected_->job);
    const auto made = [this, before, count = request.count](const Result& result) {
        work_.stop(); // of the time before the window was closed
        work_ = startForLife(CoEffSliderAction(count, result, gained(before, result)));
    };
    ask(this, request, made, [this](const ReqError&) {
        if (isLineLost()) countSlider->setValue(1); // they may be made, and as many more would be
    });
}

// Crafts at once, without the time that it takes, for testers.
void ItemCraftWindow::CheatCraftItem(bool forceCall) {
    // The count and the recipe are taken as for a usual craft, but only a manager gets past this
    // line.
    if (!selected_ || !Session::IsManager()) return;
    CheatCraft request;
    request.itemType = selected_->id;
    request.count = static_cast<int32_t>(countSlider->value());
    request.forceCall = forceCall;
    const JobState before = stateOf(selected_->job);
    ask(this, request, [this, before, count = request.count](const Result& result) {
        OnCraftResult(count, result, gained(before, result));
    });
}

// Compares the state before the craft with the present one, so the team must already hold the new
// level when this runs. From level 4 with 120 experience to level 5 with 150, it gives 1 level and
// 30 experience.
ItemCraftWindow::ExpAnimInfo ItemCraftWindow::gained(const JobState& before, const Result& result) {
    return {result.job, stateOf(result.job).level - before.level, result.exp - before.exp, before.rate,
            result.exp};
}

// --- Making it ---

void ItemCraftWindow::hideWork() {
    // prepare calls this at each opening, so that nothing is left over from work during which the
    // window was closed.
    coExpAnimetion_.stop();
    EngineHelper::setActive(objScreenLock, false);
    EngineHelper::setActive(makingEffect, false);
    EngineHelper::setActive(eff, false);
    EngineHelper::setActive(tmpExpText, false);
    if (effSlider) effSlider->setValue(0);
    if (resultWindow && resultWindow->isActive()) resultWindow->Close();
}

// The result and the info are taken by value, because the routine goes on after its caller has
// returned and references could dangle.
Routine ItemCraftWindow::CoEffSliderAction(int32_t tryCount, Result result, ExpAnimInfo info) {
    EngineHelper::setActive(makingEffect, true);
    EngineHelper::setActive(objScreenLock, true);
    // With the default 3 seconds, 1.5 elapsed asks the curve for 0.5. A time of 0 skips the loop,
    // and with it the division.
    for (float elapsed = 0; elapsed < effSliderTime; elapsed += FrameLoop::deltaTime()) {
        if (effSlider) effSlider->setValue(effSliderCurve.at(elapsed / effSliderTime));
        co_await nextFrame();
    }
    // The last frame usually falls short of the end, so the slider is put there explicitly.
    if (effSlider) effSlider->setValue(effSliderCurve.at(1));
    EngineHelper::setActive(makingEffect, false);
    EngineHelper::setActive(objScreenLock, false);
    OnCraftResult(tryCount, result, info);
}

static std::vector<ItemCraftResultWindow::Thing> thingsOf(const CraftItem::Result& result) {
    std::vector<ItemCraftResultWindow::Thing> things;
    const auto add = [&](const auto& rows) { things.insert(things.end(), rows.begin(), rows.end()); };
    // A reward takes precedence over the added material, and that over the added items. The last
    // branch dereferences its list, so a result without the other two must have one.
    if (result.reward) {
        add(*result.reward->items);
        add(*result.reward->materials);
        add(*result.reward->pets);
        add(*result.reward->vehicles);
    } else if (result.addedMaterial) {
        things.emplace_back(result.addedMaterial);
    } else {
        add(*result.addedItems);
    }
    return things;
}

// Shows the result. If the window was closed meanwhile, the player has the things all the same.
void ItemCraftWindow::OnCraftResult(int32_t tryCount, const Result& result, const ExpAnimInfo& info) {
    if (!isActive()) return;
    SoundPlayer::PlaySfx("product_output");
    resultWindow->SetResults(tryCount, result.succeedCount, thingsOf(result));
    openChildWindow(resultWindow);
    // The gain is played only when the result window has gone. The closure copies info, as the
    // parameter is a reference that does not outlive this call, and checks that the craft window
    // still exists and is open.
    resultWindow->onClosed = [self = Ref(this), info] {
        if (!self || !self->isActive()) return;
        self->ExpAnimationPlay(info);
        if (self->effSlider) self->effSlider->setValue(0);
    };
    if (result.job == selectedTab()) showJob(result.job, false); // he may have gone on to another one
    countSlider->setValue(1);
    Invalidate();
}

// --- What the job has learned ---

void ItemCraftWindow::ExpAnimationPlay(const ExpAnimInfo& info) {
    if (info.job != selectedTab()) return;
    EngineHelper::setActive(tmpExpText, true);
    GUIHelper::setText(tmpExpText, format("Exp +{0}", info.addJobExp));
    const auto gained = static_cast<float>(info.addJobLevel);
    const bool isMax = IsJobMaxLevel(info.job);
    // A bar that is already full has nothing left to move, so only the texts are set.
    if (isMax && imgSliderJobExp && imgSliderJobExp->fill >= 1) {
        const auto& levels = Data::LoadedTable<LevelTable>();
        GUIHelper::setText(tmpJobLevel,
                           format("lv.{0}", levels.GetLevel("job", info.resultExp, GradeType::None)));
        imgSliderJobExp->fill = 1;
        return;
    }
    // Whole levels count as 1 each. From 0.8 of a level, one level gained and a new rate of 0.3
    // give a way from 0.8 to 1.3. At the highest level the rate is left out, so the same start
    // ends at 1.
    const float end = isMax ? gained : gained + stateOf(info.job).rate;
    coExpAnimetion_.stop();
    coExpAnimetion_ = start(CoExpAnimationPlay(info.job, info.prevRate, end, 1));
}

// Moves the gauge, which each new level fills once.
Routine ItemCraftWindow::CoExpAnimationPlay(JobType job, float begin, float end, float time) {
    for (float played = 0; played <= time; played += FrameLoop::deltaTime()) {
        const float value = begin + curveExp.at(played / time) * (end - begin);
        // Only the part above the whole levels is shown, as 0.3 for 1.3. Exactly 1 is kept, so
        // that a level can be seen full.
        if (imgExpGauge) imgExpGauge->fill = value > 1 ? value - std::floor(value) : value;
        co_await nextFrame();
    }
    // The true state replaces the animated one: the moving gauge is emptied, and the level and the
    // bar below take the values reached.
    const JobState state = stateOf(job);
    if (imgExpGauge) imgExpGauge->fill = 0;
    GUIHelper::setLevel(tmpJobLevel, state.level);
    if (imgSliderJobExp) imgSliderJobExp->fill = IsJobMaxLevel(job) ? 1 : state.rate;
}

} // namespace game
