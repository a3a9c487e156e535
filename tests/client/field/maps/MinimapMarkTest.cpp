/*
 * Tests single minimap marks made from the templates, without a map around them. A gate's mark
 * shows how its label is placed above or below, pushed out beyond the arrow, and kept inside the
 * map's edges. A tower's mark shows how colour and building bar follow the building rate.
 */
#include "client/field/maps/MinimapMark.h"

#include "core/definitions/MonsterTeamFlagType.h"
#include "data/field/FieldData.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

using MarkType = MinimapMark::MarkType;

// The mark of a gate as the templates have it.
class MinimapMarkTest : public testing::Test {
protected:
    TestClient client;
    SceneObject* marks = Templates::make("Ui/Maps/MinimapMarks", nullptr);
    MinimapMark& gate = *marks->child("WarpPointIn")->get<MinimapMark>();

    float labelY() const { return gate.alignTarget->anchoredPosition.y; }
};

TEST_F(MinimapMarkTest, LabelsStandOverOrUnderIt) {
    // Read before the first setAlignment, since that call moves the label which the expected
    // values are measured from.
    const float rest = labelY(), arrowY = gate.farArrow->localPosition().y;
    // From the arrow's centre outwards: half the arrow, a gap of 5, then half the label, as the
    // label is placed by its centre.
    const float far = arrowY + Rect::of(*gate.farArrow).size().y / 2 + 5 + gate.alignTarget->size().y / 2;
    const std::tuple<int32_t, float, bool> cases[] = {
        {MinimapMark::Top, rest, false},
        {MinimapMark::Bottom, -rest, false},
        {MinimapMark::Bottom | MinimapMark::Far, -far, true},
        {MinimapMark::Top | MinimapMark::Far, far, true},
    };
    for (const auto& [align, y, hasArrow] : cases) {
        gate.setAlignment(align);
        EXPECT_FLOAT_EQ(labelY(), y) << align;
        EXPECT_EQ(gate.farArrow->activeSelf(), hasArrow) << align;
    }
    // Without an arrow there is nothing to measure the distance from, and the label lies on the
    // mark itself.
    gate.farArrow = nullptr;
    gate.setAlignment(MinimapMark::Top | MinimapMark::Far);
    EXPECT_EQ(labelY(), 0);
}

TEST_F(MinimapMarkTest, LabelsStayOnTheMap) {
    gate.tmp_label->setText("A very long way from home");
    const float half = gate.tmp_label->preferredWidth() / 2;
    // Gives the label's place on the map, which is the mark's x plus the label's own shift. The
    // map is 400 wide around 0, so its edges are at -200 and 200, and a centred label may come no
    // nearer to them than half its width.
    const auto labelAt = [&](float x) {
        gate.SetPos(Vector3(x, 0, 0));
        gate.ClipLabel({400, 300});
        return x + gate.tmp_label->object()->localPosition().x;
    };
    EXPECT_FLOAT_EQ(labelAt(-190), half - 200);
    EXPECT_FLOAT_EQ(labelAt(190), 200 - half);
    EXPECT_FLOAT_EQ(labelAt(0), 0) << "a mark that is used again";
    // Only a centred label is moved inwards. With this alignment it stays at the mark, even close
    // to the edge.
    gate.tmp_label->alignment.x = 0;
    EXPECT_FLOAT_EQ(labelAt(190), 190);
}

TEST_F(MinimapMarkTest, TowersHaveTheColourOfTheirSide) {
    MinimapMark& tower = *marks->child("CastleBattleTowerPoint")->get<MinimapMark>();
    const Color blue = MonsterTeamFlagType::getColor(1), nobody = MonsterTeamFlagType::getColor(-1);
    // Side 1 holds the tower only at a rate of 1. Below that the colour is nobody's, and the bar
    // shows only while the rate lies between 0 and 1.
    const std::tuple<float, Color, bool> cases[] = {
        {1, blue, false}, {0.5f, nobody, true}, {0, nobody, false}};
    for (const auto& [rate, color, builds] : cases) {
        tower.SetTowerColor(1, rate);
        EXPECT_EQ(tower.img->color, color) << rate;
        EXPECT_EQ(tower.buildSlider->object()->activeSelf(), builds) << rate;
    }
}

} // namespace
} // namespace game
