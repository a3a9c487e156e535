/*
 * Chooses what a scene shows while it loads. An entry is drawn by weight and has either a path of
 * its own or a tag; a tag leads to a second draw, in the matching row of
 * SceneTransitionCommonTable.
 */
#include "data/presentation/SceneTransitionTable.h"

#include <algorithm>

#include "core/containers/RandomPicks.h"
#include "core/random/MersenneTwister.h"
#include "data/csv/CSVCells.h"
#include "data/framework/Data.h"
#include "data/presentation/SceneTransitionCommonTable.h"
#include "sync/ISynchronizer.h"

namespace game {

bool TransitionPath::cells(CSVCells& c) {
    // Tag and path share one cell, so writing puts out whichever is set.
    Text name = isCommonLoad() ? tag : Text(path.path());
    c(name);
    if (c.reading() && name.empty()) {
        // Passes over the weight of a blank entry, so that the next one starts at its own name; an
        // entry takes two cells.
        c.skip(1);
        return false;
    }
    c(prob);
    if (c.reading()) {
        // A tag must not contain "Transition", or it is read as a path.
        const bool isPath = name->find("Transition") != std::string::npos;
        tag = isPath ? Text() : name;
        path = isPath ? CSVLineReader::StaticParseResource(name) : ResourcePath();
    }
    return !name.empty();
}

void TransitionPath::sync(ISynchronizer& s) {
    s.sync("tag", tag);
    s.sync("path", path);
    s.sync("prob", prob);
}

ResourcePath SceneTransitionData::getRandomOne(bool& commonMode) const {
    commonMode = false;
    float total = 0;
    for (const TransitionPath& entry : transition) total += entry.prob;
    float rest = MersenneTwister::instance.NextFloat(true) * total;
    // With weights 1 and 3, a rest of 2.5 fails the first entry, drops to 1.5 and picks the
    // second. An empty list or weights of 0 pick nothing.
    const auto picked = std::ranges::find_if(transition, [&](const TransitionPath& entry) {
        if (rest < entry.prob) return true;
        rest -= entry.prob;
        return false;
    });
    if (picked == transition.end()) return {};
    const SceneTransitionCommonTable* const shared = Data::SceneTransitionCommonTable();
    const SceneTransitionCommonData* const row =
        shared && picked->isCommonLoad() ? shared->Get(picked->tag) : nullptr;
    // A tag without a row falls back to the entry's own path, and commonMode stays false.
    commonMode = row != nullptr;
    return row ? row->getRandomOne() : picked->path;
}

std::string SceneTransitionData::getRandomDesc() const {
    return ContainerExtention::Pick(*descs, MersenneTwister::instance);
}

bool SceneTransitionData::cells(CSVCells& c) {
    c(sceneName);
    if (sceneName.empty()) return false;
    c.multi(transition, 2);
    c(descs);
    return true;
}

void SceneTransitionData::sync(ISynchronizer& s) {
    s.sync("sceneName", sceneName);
    s.sync("transition", transition);
    s.sync("descs", descs);
}

} // namespace game
