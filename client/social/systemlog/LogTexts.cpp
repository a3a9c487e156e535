/*
 * Shared helpers of the log's builders: line finds and fills a text, nameOf and linkTo supply
 * characters for it, and showPlayer answers a click.
 */
#include "client/social/systemlog/LogTexts.h"

#include "client/assets/text/LocalStringMgr.h"
#include "client/net/stores/AvatarManager.h"
#include "client/ui/text/TextLinkHandler.h"
#include "client/ui/text/TextLinks.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game {

std::string LogTexts::line(std::string_view key, std::initializer_list<FormatArg> args) {
    return LocalStringMgr::getFormatAllowNull("systemmsg", key, args).get();
}

std::string LogTexts::nameOf(const Card& card) {
    return card ? card->teamName.get() : "";
}

std::string LogTexts::linkTo(const Card& card) {
    // The link is converted while {0} still stands in it, so convertLink never sees the name. A
    // null card gives a link around an empty name.
    return format(TextLinkHandlerHelper::convertLink("<chr>{0}</chr>", ""), nameOf(card));
}

void LogTexts::showPlayer(const Card& card) {
    if (!card) return;
    // The card is handed over first, because the next call passes only the id.
    AvatarManager::UpdateAvatar(card);
    TextLinks::get().showOtherChrInfo(card->teamId);
}

} // namespace game
