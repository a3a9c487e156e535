#pragma once

#include <map>
#include <vector>

#include "client/battle/presentation/pools/Pooled.h"
#include "client/field/maps/MinimapMark.h"

namespace game {

// The marks of one minimap. Those that come and go wait here for the next of their kind.
class MinimapMarkPool {
public:
    using Mark = PooledPart<MinimapMark>; // none for a kind without a template
    using MarkType = MinimapMark::MarkType;

    // Copies of the templates come below the parent.
    void init(const std::vector<MinimapMark*>& templates, SceneObject* parent);
    bool inited() const { return parent_; }
    Mark make(MarkType type) const;
    static void drop(Mark& mark); // for other maps too

    Mark take(MarkType type);
    void giveBack(const Mark& mark);

private:
    std::map<MarkType, Ref<MinimapMark>> templates_;
    std::map<MarkType, std::vector<Mark>> idle_;
    Ref<SceneObject> parent_;
};

} // namespace game
