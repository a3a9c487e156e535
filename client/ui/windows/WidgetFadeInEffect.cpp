/*
 * Animates a list of objects: one effect slides them in from a side, the other scales them in
 * turn. The base holds the list and finishes running tweens. For the slide, buildElems() records
 * each object's resting place, direction and delay, and Play() moves the objects by these records.
 * SetObjects() and Stop() drop the records, so that the next Play() builds new ones.
 */
#include "client/ui/windows/WidgetFadeInEffect.h"

#include <cmath>
#include <set>
#include <utility>

#include "engine/animation/Tween.h"
#include "engine/device/Screen.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/layout/Layout.h"

namespace game {

AUTHORED(WidgetFadeInEffect, Component, objs, ease)
AUTHORED(WidgetFadeInEffect_FromSide, WidgetFadeInEffect, pivotRate, delayPerLine, fromSide, duration,
         fromDist)
AUTHORED(WidgetFadeInEffect_ScaleUp, WidgetFadeInEffect, delayPerObj, scaleDuration, fromScale, toScale)

void WidgetFadeInEffect::Stop() {
    for (const auto& object : objs) {
        if (object) Tween::finishAll(object);
    }
}

void WidgetFadeInEffect::SetObjects(std::vector<Ref<SceneObject>> objects) {
    objs = std::move(objects);
}

// --- From a side ---

void WidgetFadeInEffect_FromSide::Play() {
    WidgetFadeInEffect::Stop(); // one that still moves is not where it rests
    std::erase(objs, nullptr);
    if (auto* layout = object()->get<Layout>()) {
        // Settles the elements first, since buildElems() may read their places as the resting
        // ones.
        layout->rebuild();
        layout->setEnabled(false); // it would take the elements back on their way
    }
    buildElems();
    for (const ElemData& each : elems) {
        if (!each.tr) continue;
        each.tr->setLocalPosition(each.oriPos + each.fromDir * fromDist);
        Tween::move(each.tr, each.oriPos, duration, {.ease = ease, .delay = each.delay});
    }
}

// Unlike the base's, this also forgets the objects: a later Play() moves nothing until objs is
// filled again. So Play() itself calls the base's.
void WidgetFadeInEffect_FromSide::Stop() {
    WidgetFadeInEffect::Stop();
    objs.clear();
    elems.clear();
}

void WidgetFadeInEffect_FromSide::SetObjects(std::vector<Ref<SceneObject>> objects) {
    WidgetFadeInEffect::Stop();
    WidgetFadeInEffect::SetObjects(std::move(objects));
    elems.clear();
}

void WidgetFadeInEffect_FromSide::buildElems() {
    if (elems.size() == objs.size()) return;
    for (const ElemData& each : elems) {
        if (each.tr) each.tr->setLocalPosition(each.oriPos);
    }
    elems.clear();
    // The sets sort the distances and drop repeats, so a position in them is a rank: gaps of 2, 7
    // and 7 give columns 0, 1 and 1.
    std::set<int32_t> columns, rows;
    for (const auto& object : objs) {
        elems.push_back(elemOf(*object));
        columns.insert(elems.back().gapX);
        rows.insert(elems.back().gapY);
    }
    for (ElemData& each : elems) {
        const auto column = std::distance(columns.begin(), columns.find(each.gapX));
        const auto row = std::distance(rows.begin(), rows.find(each.gapY));
        // With the default delays, row 2 in column 1 starts after 0.07 * 2 + 0.1 * 1 = 0.24
        // seconds.
        each.delay = delayPerLine.y * static_cast<float>(row) + delayPerLine.x * static_cast<float>(column);
    }
}

WidgetFadeInEffect_FromSide::ElemData WidgetFadeInEffect_FromSide::elemOf(SceneObject& element) const {
    Vector2 place = element.position(), screen(Screen::width(), Screen::height());
    if (const Canvas* canvas = Canvas::rootOf(element)) {
        place = canvas->toScreen(element.position()) / canvas->scaleFactor();
        screen = screen / canvas->scaleFactor();
    }
    // Indexed by FromSide, so the order must match the enum; the last entry serves BothSide.
    const Vector3 directions[] = {Vector3::left, Vector3::right, Vector3::up, Vector3::down,
                                  place.x < screen.x / 2 ? Vector3::left : Vector3::right};
    // The sign is dropped, so both sides of the pivot count alike: -37 and 34 both give 3.
    const auto gap = [](float distance) { return static_cast<int32_t>(std::floor(std::abs(distance) / 10)); };
    return {element.localPosition(),
            directions[static_cast<int32_t>(fromSide)],
            gap(place.x - pivotRate.x * screen.x),
            gap(place.y - pivotRate.y * screen.y),
            0,
            &element};
}

// --- By size ---

void WidgetFadeInEffect_ScaleUp::Play() {
    Stop();
    float delay = 0;
    for (const auto& object : objs) {
        if (object) {
            object->setLocalScale(Vector3::one * fromScale);
            Tween::scale(object, Vector3::one * toScale, scaleDuration, {.ease = ease, .delay = delay});
        }
        // A missing object still takes its turn: at 0.1 seconds each, the third starts at 0.2 even
        // if the second is gone.
        delay += delayPerObj;
    }
}

} // namespace game
