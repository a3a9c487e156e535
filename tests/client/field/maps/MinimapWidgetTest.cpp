/*
 * Runs the minimap of the main menu in a played field and checks its marks against the world.
 * Marks of units appear and go as the frames run, while gates and towers come from the field data
 * handed to init. Some tests let the hero walk, travel or meet a shop; others build a small field
 * with fieldWith and call init themselves. Marks are looked up by type in the tree below
 * iconPivot, and their places are compared with what the field data calculates for the same
 * position.
 */
#include "client/field/maps/MinimapWidget.h"

#include <deque>

#include "battle/entities/EventShop.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/view/Combatant.h"
#include "client/net/session/CurrentBattle.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "data/field/FieldData.h"
#include "engine/look/Look.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

using MarkType = MinimapMark::MarkType;

class MinimapTest : public testing::Test {
    std::deque<FieldData> fields_; // they outlive the map that shows them

protected:
    PlayedField play{"WolfMeadow"};
    MinimapWidget& minimap = *play.ui().mainMenuWindow()->minimap.get();

    // The marks that are seen, in the order in which they lie over each other.
    std::vector<MinimapMark*> marks(MarkType type) const {
        auto all = minimap.iconPivot->object()->allInTree<MinimapMark>();
        std::erase_if(all, [&](const MinimapMark* each) { return each->markType != type; });
        return all;
    }
    Vector3 placeOf(const Vector3& pos) const {
        return minimap.fieldData()->calcMinimapPosition(pos, minimap.mapScale());
    }
    // A field with a gate for each place of the map, and a tower.
    const FieldData& fieldWith(const std::vector<Vector3>& gates) {
        // A deque leaves references to its earlier elements valid when it grows, so one test can
        // hold two fields at a time.
        FieldData& field = fields_.emplace_back();
        field.id = "WolfMeadow";
        field.minimapScale = 1;
        const auto add = [&](NpcType type, const Vector3& pos) {
            NpcPointData& point = *field.npcs.edit().emplace_back(std::make_shared<NpcPointData>());
            // The size already counts the new point, so the ids begin with point1. The tower is
            // added last and has the highest number.
            point.id = "point" + std::to_string(field.npcs.size());
            point.npcType = type;
            point.arg = "Village";
            point.pos = pos;
        };
        for (const Vector3& each : gates) add(NpcType::WarpPointIn, each);
        add(NpcType::CastleBattleTowerPoint, {});
        return field;
    }
};

TEST_F(MinimapTest, FollowsTheHeroAndHisEnemies) {
    play.keepPeace();
    play.client.frames(30);
    EXPECT_EQ(marks(MarkType::Enemy).size(), 8u);
    EXPECT_EQ(marks(MarkType::WarpPointIn).size(), 2u);
    play.walkTo({32, 0, 26});
    play.client.frames(30);
    ASSERT_EQ(marks(MarkType::Hero).size(), 1u);
    const MinimapMark& hero = *marks(MarkType::Hero)[0];
    EXPECT_LT(Vector3::Distance(hero.object()->localPosition(), placeOf(play.hero().getPos())), 0.1f);
    // The map scrolls under the hero, so his mark stays near the middle of the widget wherever he
    // walks.
    EXPECT_LT(Vector2::Distance(Rect::of(*hero.object()).center(), Rect::of(*minimap.object()).center()), 3)
        << "he is in the middle";

    play.world().world().removeEntity(play.nearest("Wolf")->monster()->getUid());
    play.client.frames(2);
    EXPECT_EQ(marks(MarkType::Enemy).size(), 7u);
    play.travel("Village");
    play.client.frames(30);
    // A journey to another field takes the marks of the old one away without any of its units
    // having to be removed.
    EXPECT_EQ(marks(MarkType::Enemy).size(), 0u);
    EXPECT_EQ(marks(MarkType::Npc).size(), 1u) << "the farmer";
    EXPECT_EQ(marks(MarkType::NpcShop).size(), 3u);
}

TEST_F(MinimapTest, AMarkOfTheMomentGoesWithTimeOrWhenTheHeroIsThere) {
    play.keepPeace();
    // The mark lasts one second: it is still there after 25 frames and gone after 35.
    minimap.ShowTmpMark(MarkType::TmpTarget, {40, 0, 40}, 1);
    play.client.frames(25);
    EXPECT_EQ(marks(MarkType::TmpTarget).size(), 1u);
    play.client.frames(10);
    EXPECT_EQ(marks(MarkType::TmpTarget).size(), 0u);
    // This one would last far longer than the test, so only the hero being near can end it. He is
    // 4 away on the ground and 50 below, which shows that height does not count.
    minimap.ShowTmpMark(MarkType::TmpTarget, play.hero().getPos() + Vector3(4, 50, 0), 999);
    play.client.frames(20);
    EXPECT_EQ(marks(MarkType::TmpTarget).size(), 0u);
}

TEST_F(MinimapTest, PartyMembersOfThisBattleAreSeen) {
    // A member with a state of his own. Team, battle and being online are what decides about his
    // mark; the place is the same for all of them.
    const auto member = [&](uint64_t teamId, uint64_t battle, bool online) {
        auto state = std::make_shared<NetMsg::PartyMemberState>();
        state->teamId = teamId;
        state->battleStateId = battle;
        state->posX = 20;
        state->posY = 30;
        state->setFlag(NetMsg::PartyMemberState::OnlineFlag, online);
        auto made = std::make_shared<NetMsg::PartyMember>();
        made->teamId = teamId;
        made->state = state;
        return made;
    };
    const uint64_t here = CurrentBattle::getBattleStateId();
    // Each of the others fails in one point: the first is the player himself, 72 is offline and 73
    // is in another battle. Only 71 is left.
    PartyManager::Members members = std::vector<std::shared_ptr<NetMsg::PartyMember>>{
        member(play.world().myTeamId, here, true), member(71, here, true), member(72, here, false),
        member(73, here + 1, true)};
    PartyManager::instance().SetMembers(7, NetMsg::PartyType::Field, members);
    play.client.frames(30);
    ASSERT_EQ(marks(MarkType::TeamMember).size(), 1u);
    EXPECT_EQ(marks(MarkType::TeamMember)[0]->partyMemberState->teamId, 71u);
    // The state's posY is the z of the world, so 20 and 30 stand for {20, 0, 30}.
    EXPECT_EQ(marks(MarkType::TeamMember)[0]->object()->localPosition(), placeOf({20, 0, 30}));
}

TEST_F(MinimapTest, NamesOfGatesMakeWayForEachOther) {
    // Three gates lie within 60 of each other, and their labels compete for the places above and
    // below. The other two are far off to the left and 400 apart.
    const FieldData& field = fieldWith({{0, 0, 0}, {60, 0, 0}, {30, 0, 10}, {-200, 0, 0}, {-200, 0, 400}});
    minimap.init(field, false);
    std::vector<int32_t> alignments;
    for (const MinimapMark* each : marks(MarkType::WarpPointIn)) alignments.push_back(each->alignment());
    using enum MinimapMark::LabelAlignment;
    // The third one has brought the first two to the front.
    EXPECT_EQ(alignments, (std::vector<int32_t>{Bottom | Far, Top, Bottom, Top, Bottom}));
}

TEST_F(MinimapTest, TowersAndEntitiesGoWithTheirField) {
    const FieldData &castle = fieldWith({}), &other = fieldWith({{0, 0, 0}});
    minimap.init(castle, false);
    const uint64_t tower = castle.npcs[0]->uid();
    // The tower is found by the uid of its point, and a full rate gives it the colour of side 1.
    minimap.SetTowerState(tower, 1, 1);
    EXPECT_EQ(marks(MarkType::CastleBattleTowerPoint)[0]->img->color, MonsterTeamFlagType::getColor(1));
    minimap.AddEntity(*play.nearest("Wolf")->monster());
    EXPECT_FALSE(marks(MarkType::Enemy).empty());
    // Another field clears the marks of units too, even though the wolf is still in the world.
    minimap.init(other, false);
    EXPECT_TRUE(marks(MarkType::Enemy).empty());
    // The same mark stands for another tower now.
    const Color before = marks(MarkType::CastleBattleTowerPoint)[0]->img->color;
    // The uid belongs to the first field, so this call must find nothing. If the old uid were
    // still tied to the mark, the tower of the second field would change its colour.
    minimap.SetTowerState(tower, 0, 1);
    EXPECT_EQ(marks(MarkType::CastleBattleTowerPoint)[0]->img->color, before);
}

TEST_F(MinimapTest, HasMarksBesideTheList) {
    play.keepPeace();
    play.client.frames(30);
    const std::size_t listed = marks(MarkType::Enemy).size();
    Monster& wolf = *play.nearest("Wolf")->monster();
    // The wolf has a mark in the list already. This makes a second one outside it, which the
    // updates of the list neither remove nor count as their own.
    MinimapMark* const clicked = minimap.createEntityMark(wolf);
    ASSERT_TRUE(clicked);
    EXPECT_EQ(clicked->entity, &wolf);
    EXPECT_LT(Vector3::Distance(clicked->object()->localPosition(), placeOf(wolf.getPos())), 0.1f);
    play.client.frames(30);
    EXPECT_EQ(marks(MarkType::Enemy).size(), listed + 1) << "it stays while the list is brought up to date";
}

TEST_F(MinimapTest, AFieldWithoutAPictureKeepsItsScale) {
    minimap.mapViewport = &Rect::of(*minimap.object());
    const FieldData& field = fieldWith({{10, 0, 0}});
    // A map of size zero cannot be fitted to the viewport by dividing by its size. init returns
    // false, and the scale of 1 from the field data remains, so the gate at x = 10 has its mark at
    // x = 10.
    Rect::of(*minimap.map->object()).setSize({});
    EXPECT_FALSE(minimap.init(field, false));
    EXPECT_EQ(minimap.mapScale(), 1);
    EXPECT_EQ(marks(MarkType::WarpPointIn)[0]->object()->localPosition(), Vector3(10, 0, 0));
}

TEST_F(MinimapTest, AnEventShopHasItsOwnIcon) {
    EventShop::Offer offer;
    offer.npcID = "Blacksmith";
    offer.position = play.hero().getPos() + Vector3(2, 0, 0);
    offer.timeLeft = 60;
    const auto shop = EventShop::Open(play.world().world(), offer, {});
    play.client.frames(2);
    ASSERT_EQ(marks(MarkType::EventShop).size(), 1u);
    // The mark is still the same object after the icon is applied, so the reference shows the new
    // picture.
    const MinimapMark& mark = *marks(MarkType::EventShop)[0];
    NpcPointData point;
    // The icon comes from the point's data, so a point with nothing but this path is enough to
    // change the mark.
    point.shopIconImage = TexturePath("icons/shops/Blacksmith");
    MinimapWidget::ApplyShopTypeInfoToMark(point, *marks(MarkType::EventShop)[0]);
    EXPECT_EQ(mark.img->sign, Look::signOf("Blacksmith"));
    // The shop is an entity of the world, and its mark goes when that entity is removed.
    play.world().world().removeEntity(shop->getUid());
    play.client.frames(2);
    EXPECT_TRUE(marks(MarkType::EventShop).empty());
}

} // namespace
} // namespace game
