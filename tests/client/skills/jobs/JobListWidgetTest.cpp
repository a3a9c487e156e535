/*
 * Makes the two job widgets from their templates under the window root and reads their texts. The
 * list is filled from the experience in the player's team and follows clicks; the description is
 * given one job after another and shows what its next level costs.
 */
#include "client/skills/jobs/JobListWidget.h"

#include "client/skills/jobs/JobDescWidget.h"
#include "client/ui/windows/Window.h"
#include "data/characters/JobTable.h"
#include "tests/support/PlayedBag.h"

namespace game {
namespace {

class JobListWidgetTest : public PlayedBag {
protected:
    SceneObject* const root = WindowManager::instance()->root->object();
    const JobTable& jobs = Data::LoadedTable<JobTable>();
};

TEST_F(JobListWidgetTest, SelectsAJob) {
    // 20 and 40 points, 60 together, bring Herbalism to level 3 of 10.
    player.team->team.job_Herbalism = 20 + 40;
    auto& list = *Templates::make<JobListWidget>("Ui/Widgets/JobListWidget", root);
    list.Show(true);
    client.frames(2);
    // Looks the row up each time, and at() throws if the list is shorter than expected.
    const auto row = [&](std::size_t place) { return list.grid->Objs().at(place)->get<JobListItem>(); };
    EXPECT_TRUE(row(0)->selected->active() && !row(1)->selected->active());
    EXPECT_EQ(row(1)->tmp_name->text, "Herbalism");
    EXPECT_EQ(row(1)->tmp_lv->text, "Level 3");
    EXPECT_EQ(row(1)->levelGauge->labelText->text, "3 / 10");
    click(row(1));
    EXPECT_EQ(list.selected()->type, JobType::Herbalism);
    EXPECT_TRUE(!row(0)->selected->active() && row(1)->selected->active());
    EXPECT_THROW(row(0)->Set(nullptr, jobs.getAt(0), false), ArgumentException);
}

TEST_F(JobListWidgetTest, TellsWhatALevelCosts) {
    auto& desc = *Templates::make<JobDescWidget>("Ui/Widgets/JobDescWidget", root);
    // Both prices in one text, points first: "1 40" is one point and 40 coins.
    const auto prices = [&](const JobData& job) {
        desc.Set(&job);
        client.frames(2);
        return desc.tmp_pricePoint->text + " " + desc.tmp_priceCoin->text;
    };
    EXPECT_EQ(prices(*jobs.get(JobType::Mining)), "1 40");
    EXPECT_EQ(prices(*jobs.get(JobType::Assistant)), "1 20");
    // A copy, so that the loaded table keeps its Mining job. It lives until the end of the test,
    // as the widget has been given its address.
    JobData feasts = *jobs.get(JobType::Mining);
    feasts.type = JobType::Event;
    feasts.reqPointType = "feast";
    // Such a job shows the largest int32_t as both prices.
    EXPECT_EQ(prices(feasts), "2,147,483,647 2,147,483,647");
    EXPECT_EQ(desc.tmp_level->text, "Level 1");
}

} // namespace
} // namespace game
