/*
 * Checks how the list of jobs turns a team's total experience into a level, a share of the next
 * step and a slider, with no team, with a trained one and with a fresh one.
 */
#include "client/inventory/bag/UpbringingWidget.h"

#include "client/assets/text/LocalStringMgr.h"
#include "data/characters/levels/LevelTable.h"
#include "data/framework/Data.h"
#include "state/TeamInfo.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

class Jobs {
public:
    TestClient client;
    SampleData data;
    UpbringingWidget* widget = Templates::make<UpbringingWidget>("UpbringingWidget", client.canvas());

    const UpbringingElement& row(int32_t idx) { return *widget->grid->Objs()[idx]->get<UpbringingElement>(); }
};

TEST(UpbringingWidget, ListsTheJobsOfACharacter) {
    Jobs jobs;
    jobs.widget->Show(true);
    EXPECT_EQ(jobs.widget->count(), 0); // nobody yet
    const auto team = std::make_shared<TeamInfo>();
    team->team.SetJobExp(JobType::Mining, 2030); // 20, 40, 60 and so on for each level
    team->team.SetJobExp(JobType::Herbalism, 50);
    jobs.widget->Set(team);

    EXPECT_EQ(jobs.row(1).nameText->text, "Herbalism");
    EXPECT_EQ(jobs.row(1).levelText->text, "Lv.2");
    EXPECT_EQ(jobs.row(1).expText->text, "30 / 40");
    // Of the 50 points the first step takes 20, which leaves 30 of the 40 that the second one
    // needs: level 2 and 30 / 40 = 0.75.
    EXPECT_FLOAT_EQ(jobs.row(1).slider->value(), 0.75f);
    EXPECT_EQ(jobs.row(0).nameText->text, "Mining"); // the job has two names
    EXPECT_EQ(jobs.row(0).expText->text, "MAX / MAX");
    EXPECT_EQ(jobs.row(0).slider->value(), 1);

    // The same rows are filled again, so nothing of the first team may remain.
    jobs.widget->Set(std::make_shared<TeamInfo>());
    EXPECT_EQ(jobs.row(1).expText->text, "0 / 20");
}

} // namespace
} // namespace game
