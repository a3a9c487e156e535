/*
 * Takes entries from the pool, moves them along the curves and gives them back when the curves
 * end. Each Add goes the same way: Create fetches and resets an entry, the Add sets its delay and
 * content, and sort files it by the time at which it begins to move. onFrame then places every
 * entry in list_ once per frame. Entries that still exist must leave through Delete, which also
 * frees them for the pool.
 */
#include "client/battle/huds/HUDText.h"

#include <algorithm>
#include <cmath>

#include "client/battle/huds/HudTextEntryPool.h"
#include "core/math/ToInteger.h"
#include "core/random/MersenneTwister.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(HUDText, Component, yOffsetCurve, xOffsetCurve, alphaCurve, scaleCurve, yOffsetRandomRateCurve,
         xOffsetRandomRateCurve, yOffsetRandomCurve, xOffsetRandomCurve, offsetY)

HUDTextEntry* HUDText::Create(bool leaveToWorld, const Vector3& pos, bool sourceIsMyTeam) {
    // Null means that nothing is shown: this component is not running, or there is no pool or no
    // free entry. An entry counts as the player's if either the unit or the source is on his side.
    if (!running() || !HudTextEntryPool::Instance) return nullptr;
    HUDTextEntry* entry = HudTextEntryPool::Instance->Alloc(isMyTeam_ || sourceIsMyTeam);
    if (!entry) return nullptr;
    const auto byChance = [](const Curve& curve) {
        return curve.at(MersenneTwister::instance.Next(0.0f, 1.0f));
    };
    // The entry may come from earlier use, so everything that moves or hides it is set anew.
    entry->SetVisible(true);
    entry->setShouldShow(true);
    entry->object()->setActive(true);
    entry->stay = entry->xOffset = entry->yOffset = 0;
    entry->xOffsetStart = byChance(xOffsetRandomCurve);
    entry->yOffsetStart = byChance(yOffsetRandomCurve);
    // The share of the common way is drawn once and then stays. At the random point 0.5 the
    // default curve gives 0.2, so after 3 seconds the entry has moved 40 * 0.2 = 8.
    entry->xOffsetRate = byChance(xOffsetRandomRateCurve);
    entry->yOffsetRate = byChance(yOffsetRandomRateCurve);
    entry->object()->setPosition(object()->position());
    if (leaveToWorld) UIFollowTarget::StartFollow(nullptr, pos, *entry);
    // Goes to the end for now. The caller must set stay first and then call sort, since the order
    // depends on stay.
    list_.emplace_back(entry);
    return entry;
}

// Puts the last text in its place: only that one may be out of order.
void HUDText::sort() {
    // Needs at least one entry. Of equal starts the new one comes last: a new 3 after 1, 3, 5 goes
    // before the 5.
    const auto last = list_.end() - 1;
    const auto start = [](const auto& each) { return each ? each->movementStart() : 0; };
    std::rotate(std::ranges::upper_bound(list_.begin(), last, start(*last), {}, start), last, list_.end());
}

void HUDText::Add(const Vector3& pos, AttributeType attr, float val, const Color& color, bool isCritical,
                  float stayDuration, bool sourceIsMyTeam) {
    HUDTextEntry* entry = Create(true, pos, sourceIsMyTeam);
    if (!entry) return;
    entry->stay = stayDuration;
    entry->setText(attr, toInteger<int32_t>(std::nearbyint(val)), color,
                   isCritical); // halves to the even number
    sort();
}

void HUDText::Add(const std::string& text, float stayDuration, const Color& color, bool sourceIsMyTeam) {
    HUDTextEntry* entry = Create(false, {}, sourceIsMyTeam);
    if (!entry) return;
    entry->stay = stayDuration;
    entry->setText(text, color);
    sort();
}

void HUDText::Add(const std::vector<HUDTextEntry::Line>& lines, float stayDuration) {
    // Passes false for the source, so only the side of the unit itself decides.
    HUDTextEntry* entry = Create(false, {}, false);
    if (!entry) return;
    entry->stay = stayDuration;
    entry->setTexts(lines);
    sort();
}

void HUDText::onFrame() {
    std::erase_if(list_, [](const auto& each) { return !each; }); // they go with the interface
    const double now = FrameLoop::time();
    // The longest of the four curves decides how long an entry lives, 3 seconds with the defaults.
    float end = 0;
    for (const Curve* each : {&yOffsetCurve, &xOffsetCurve, &alphaCurve, &scaleCurve}) {
        end = std::max(end, each->length());
    }
    // Backwards, because Delete takes the entry out of list_: those that move up have been handled
    // already.
    for (std::size_t i = list_.size(); i-- > 0;) {
        HUDTextEntry& entry = *list_[i];
        // Below zero while the entry waits: made at 10 with a stay of 0.5, it has -0.3 at 10.2.
        const auto moved = static_cast<float>(now - entry.movementStart());
        if (moved > end) {
            Delete(entry);
            continue;
        }
        entry.xOffset = xOffsetCurve.at(moved);
        entry.yOffset = yOffsetCurve.at(moved);
        entry.setAlpha(alphaCurve.at(moved));
        // Counts from when the entry was taken, so it grows while it still waits. The lower limit
        // keeps the scale from becoming zero.
        entry.scaleOffset = std::max(scaleCurve.at(static_cast<float>(now - entry.time)), 0.001f);
        entry.updateLocalPosition(offsetY);
    }
}

// Takes the entry out of list_ before the pool gets it, so that it is no longer moved here once
// another unit has it.
void HUDText::Delete(HUDTextEntry& entry) {
    entry.clear();
    std::erase_if(list_, [&](const auto& each) { return each == &entry; });
    if (HudTextEntryPool::Instance) HudTextEntryPool::Instance->Free(entry);
}

void HUDText::Clear() {
    while (!list_.empty()) {
        // References whose entry is gone have nothing to free and are just dropped, so each round
        // shortens the list.
        if (HUDTextEntry* last = list_.back()) {
            Delete(*last);
        } else {
            list_.pop_back();
        }
    }
}

} // namespace game
