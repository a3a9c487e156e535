/*
 * Puts a title made by QuestDescTool into the label and shows it for a while, be it for a finished
 * chapter or the next task of a quest.
 */
#include "client/hud/popups/news/QuestNews.h"

#include "client/texts/QuestDescTool.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(QuestChapterCompletePopUp, TimedPopUp, tmp_title)
AUTHORED(QuestTaskStartPopUp, TimedPopUp, tmp_title)

void QuestChapterCompletePopUp::Show(int32_t chapter) {
    tmp_title->setText(QuestDescTool::BuildChapter(chapter));
    ShowForAWhile();
}
void QuestTaskStartPopUp::Show(const QuestInfo& quest) {
    tmp_title->setText(QuestDescTool::BuildTaskTitle(quest));
    ShowForAWhile();
}

} // namespace game
