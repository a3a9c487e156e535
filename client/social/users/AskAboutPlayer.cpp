#include "client/social/users/AskAboutPlayer.h"

#include "client/net/stores/AvatarManager.h"
#include "client/texts/DeletedName.h"
#include "client/ui/windows/WindowManager.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game {

void askAboutPlayer(const std::string& question, uint64_t teamId, MessageWindowCallback answered) {
    const auto ask = [=](uint64_t, const AvatarManager::Card& card) {
        MessageWindow::ShowYesNo(question, answered, {card ? card->teamName.get() : deletedName()});
    };
    AvatarManager::once(teamId, WindowManager::instance(), ask);
}

} // namespace game
