/*
 * Lists the crystals for each rank under the name of a castle. The id given as parameter serves
 * only the title; the amounts come from DataStore, in the order of their ranks, and are the same
 * whichever castle is named.
 */
#include "client/guild/siege/GuildCastleRewardWindow.h"

#include "client/net/stores/DataStore.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(GuildCastleRewardWindow, ModalWindow, rewardCastleName, rows<GuildCastleRewardItem>(rewardGrid),
         Btn_Close)
AUTHORED(GuildCastleRewardItem, Component, rank, crystals)

void GuildCastleRewardWindow::onCreate() {
    onClick(Btn_Close, [this] { Close(); });
}

void GuildCastleRewardWindow::DoInvalidate() {
    const auto castle = getParam<std::string>();
    // An empty id leaves the title blank and is not looked up.
    rewardCastleName->setText(castle.empty() ? "" : FieldDescTool::buildFieldName(castle));
    struct Line {
        int32_t rank;
        int64_t crystals;
    };
    std::vector<Line> lines;
    for (const int64_t crystals : DataStore::instance().castleBattleCrystalToBeAcquired)
        lines.push_back({static_cast<int32_t>(lines.size()) + 1, crystals});
    rewardGrid->SetData<GuildCastleRewardItem>(lines, [](const Line& line, GuildCastleRewardItem& row) {
        row.rank->setText(textOf("formatstr", "rank", {line.rank}));
        GUIHelper::setLong(row.crystals, line.crystals);
    });
}

} // namespace game
