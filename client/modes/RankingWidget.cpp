/*
 * Shows a rank either as a medal or as text.
 */
#include "client/modes/RankingWidget.h"

#include "core/text/Format.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(RankingWidget, Component, optional(img), tmp_txt, rankSprites)

void RankingWidget::Set(uint32_t rank) {
    // Ranks count from 1, sprites from 0: with three sprites, rank 3 takes rankSprites[2] and rank
    // 4 is written out.
    const bool hasMedal = rank > 0 && rank <= rankSprites.size();
    if (img) img->object()->setActive(hasMedal);
    if (img && hasMedal) img->sign = rankSprites[rank - 1];
    tmp_txt->object()->setActive(!hasMedal);
    if (!hasMedal) tmp_txt->setText(rank == 0 ? "-" : toText(rank));
}

} // namespace game
