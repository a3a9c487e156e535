/*
 * Reads the credits from a CSV file once, when the window is created, and fills the grid from the
 * kept rows on each DoInvalidate.
 */
#include "client/app/options/CreditsWindow.h"

#include "client/ui/helpers/GUIHelper.h"
#include "core/log/Logger.h"
#include "core/text/TextUtil.h"
#include "core/tools/FileSystemDataProvider.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(CreditsListItem, WidgetBase, job, nick)
AUTHORED(CreditsWindow, WidgetWindow, rows<CreditsListItem>(grid), closeButton)

void CreditsListItem::Set(const CreditsData& data) {
    job->setText(data.job);
    nick->setText(data.name);
}

// Cells after the second are ignored, and a line without a comma is a job with an empty name.
static CreditsListItem::CreditsData readLine(std::string_view line) {
    const auto cells = split(line, ',');
    return {std::string(cells[0]), std::string(cells.size() > 1 ? cells[1] : "")};
}

CreditsWindow::CreditsDatas CreditsWindow::GetDatas(std::string_view csvList) {
    const std::string lines = replaceAll(csvList, "\r", "\n"); // a line end of Windows leaves a blank one
    CreditsDatas datas;
    int32_t blankLines = 0;
    bool isHeading = true;
    for (const std::string_view line : split(lines, '\n')) {
        if (std::exchange(isHeading, false)) continue;
        // Two blank lines in a row make a gap, added on the line after them. For "A,x", one blank
        // line and "B,y" with Windows line ends, three blanks stand between the texts: two are
        // counted, the third adds the gap and is not counted itself. The result is A, an empty
        // row, B.
        const bool isGap = blankLines == 2;
        if (isGap) {
            Logger::Debug(">>");
            datas.emplace_back();
            blankLines = 0;
        }
        if (!line.empty()) {
            datas.push_back(readLine(line));
            Logger::Debug(format(">> job={0}, name={1}", datas.back().job, datas.back().name));
            blankLines = 0;
        } else if (!isGap) {
            ++blankLines;
        }
    }
    return datas;
}

void CreditsWindow::onCreate() {
    GUIHelper::AddButtonHandler(closeButton, [this] { onClose(); });
    // The rows then stay empty for the life of this window, since nothing loads them later.
    if (!FileSystemDataProvider::hasAssetBundleFolder("cab_etclist")) return; // it has not come yet
    creditsDatas = GetDatas(FileSystemDataProvider::loadCSV("cab_etclist", "credit.csv"));
}

void CreditsWindow::DoInvalidate() {
    const auto set = [](const CreditsListItem::CreditsData& data, CreditsListItem& row, bool) {
        row.Set(data);
    };
    grid->SetData2<CreditsListItem>(creditsDatas, set);
    WidgetWindow::DoInvalidate();
}

} // namespace game
