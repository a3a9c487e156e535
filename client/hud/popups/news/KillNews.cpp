/*
 * Shows two kinds of notices about kills. The one for the player's own victim waits until the card
 * of that character is there, while the one for a siege appears at once and moves for as long as
 * it is shown.
 */
#include "client/hud/popups/news/KillNews.h"

#include "client/net/stores/AvatarManager.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/motion/PositionTween.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "core/text/Format.h"
#include "engine/templates/Authored.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game {

AUTHORED(PkNoticePopUp, TimedPopUp, avatarWidget, text)
AUTHORED(PvpKillPopUp, PopUpBase, closeDelay, moveDir, killer, target, tmp_txt)

void PkNoticePopUp::Show(uint64_t victimId) {
    AvatarManager::once(victimId, object(), [this](uint64_t, const auto& card) {
        // Without a card there is no name to tell, so the notice does not appear.
        if (!card) return;
        avatarWidget->SetAvatarInfo(card);
        GUIHelper::setFormat(text, card->teamName);
        ShowForAWhile();
    });
}

void PvpKillPopUp::Show(uint64_t killerUid, uint64_t targetUid, const Vector3& startPos, int32_t killPoint) {
    killer->SetFighter(killerUid);
    target->SetFighter(targetUid);
    tmp_txt->setText(format("+{0}", killPoint));
    DoShow();
    // Move and closing delay take the same time: by default 40 units up from startPos in 5 s.
    PositionTween::Play(object(), startPos, startPos + moveDir, closeDelay, false);
    Close(closeDelay);
}

} // namespace game
