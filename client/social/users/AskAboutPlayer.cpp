/*
 * Looks up a player's name and puts it into a yes-or-no question.
 */
#include "client/social/users/AskAboutPlayer.h"

#include <memory>
#include <utility>

#include "client/net/stores/AvatarManager.h"
#include "client/texts/DeletedName.h"
#include "client/ui/windows/WindowManager.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game {

void askAboutPlayer(const std::string& question, uint64_t teamId, MessageWindowCallback answered) {
    const auto name = std::make_shared<std::string>("..."); // as long as nothing is known of him
    // The callback shares ownership of the string, so it may still write to it after this function
    // has returned. The question takes what the string holds when ShowYesNo is called.
    AvatarManager::Get(teamId, WindowManager::instance(), [name](uint64_t, const AvatarManager::Card& card) {
        *name = card ? card->teamName.get() : deletedName();
    });
    MessageWindow::ShowYesNo(question, std::move(answered), {*name});
}

} // namespace game
