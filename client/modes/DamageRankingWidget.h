#pragma once

#include <memory>
#include <vector>

#include "battle/simulation/DamageRank.h"
#include "client/ui/lists/SmartGrid.h"
#include "engine/ui/Label.h"

namespace game {

class AvatarWidget;
class NationWidget;
class RankingWidget;

using DamageRanks = List<std::shared_ptr<DamageRank::Elem>>;

// Who has done how much damage to a boss, as the server ranks them.
class DamageRankingWidget : public Component {
public:
    Ref<SmartGrid> grid;
    int32_t rowsInSight = 0; // before the player scrolls: his own is one of them. 0: all are in order

    void Set(const DamageRanks& ranks);
    COMPONENT
};
class DamageRankingListItem : public Component {
public:
    Ref<SceneObject> my; // behind the player's own row
    Ref<RankingWidget> rank;
    Ref<AvatarWidget> avt;
    Ref<Label> dmg;

    void Set(const DamageRank::Elem& elem);
    COMPONENT
};

// Which nation has done how much damage to a boss.
class DamageRankingByNationWidget : public Component {
public:
    Ref<SmartGrid> grid;

    void Set(const DamageRanks& ranks);
    COMPONENT
};
class DamageRankingByNationListItem : public Component {
public:
    Ref<SceneObject> my;
    Ref<RankingWidget> rank;
    Ref<NationWidget> nation;
    Ref<Label> dmg;

    void Set(const DamageRank::Elem& elem);
    COMPONENT
};

} // namespace game
