/*
 * Makes links in labels work and writes the texts that contain them. A release over the label goes
 * to OnPointerClickDelegate, which looks for a link under the pointer, marks the event as used
 * only if there is one, and lets openLink choose the action by the link's id. The filter in
 * Pointer::allowed asks the same hasLinkAt, so the label and the click agree on where a link is.
 */
#include "client/ui/text/TextLinkHandler.h"

#include "client/assets/text/LocalStringMgr.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/text/TextLinks.h"
#include "client/ui/windows/Ways.h"
#include "core/text/TextUtil.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(TextLinkHandler, Component)

static void openLink(const RichText::Link& link) {
    TextLinks& links = TextLinks::get();
    if (link.id == "chr") {
        links.showOtherChrInfoByName(link.text);
        return;
    }
    constexpr Way guild{"GuildWindow", ContentLockType::Guild};
    // This link does not go through leadTo, which gets the lock inside the Way, so the lock is
    // asked for here.
    if (link.id == "guild" && !ContentLocks::get().isLock(guild.lock, true)) links.showGuildByName(link.text);
    if (link.id == "raid") leadTo(guild, std::string("raid"));
    if (link.id == "castle") leadTo(guild, std::string("castlebattle"));
    if (link.id == "guildexpdungeon") leadTo(guild, std::string("expdungeon"));
}

// Between its links a text is not there for the pointer: people behind the chat are tapped through it.
static bool isThere(const Graphic& graphic, Vector2 point) {
    const auto* const handler = graphic.object()->get<TextLinkHandler>();
    return !handler || handler->hasLinkAt(point);
}
// Nothing reads this reference; it is there for its initialiser, which adds the filter once
// without a call from elsewhere.
[[maybe_unused]] static const auto& filtering = Pointer::allowed.emplace_back(isThere);

bool TextLinkHandler::hasLinkAt(Vector2 point) const {
    return text_ && text_->linkAt(point) >= 0;
}

void TextLinkHandler::OnPointerClickDelegate(PointerEvent& data) {
    const int32_t idx = text_ ? text_->linkAt(data.position) : -1;
    data.used = idx >= 0;
    if (!data.used) return;
    const RichText::Link link = text_->links()[idx]; // the text may change meanwhile
    openLink(link);
}

// --- Texts with links ---

void TextLinkHandlerHelper::addTextLinkHandler(Label& text) {
    text.object()->add<TextLinkHandler>();
}

std::string TextLinkHandlerHelper::buildLinkText(std::string_view linkId, std::string_view linkText) {
    return "<link=" + std::string(linkId) + ">" + std::string(linkText) + "</link>";
}

void TextLinkHandlerHelper::setLinkText(Label& text, std::string_view linkId, std::string_view linkText) {
    text.setText(buildLinkText(linkId, linkText));
}

static std::string convertTags(std::string text) {
    static constexpr std::pair<const char*, const char*> colors[] = {
        {"chr", "#0099cc"},  {"raid", "#4479ff"},   {"guild", "#4479ff"},
        {"item", "#44ff83"}, {"castle", "#4479ff"}, {"guildexpdungeon", "#4479ff"},
    };
    for (const auto& [id, color] : colors) {
        const std::string name = id;
        // The brackets are part of the pattern, so "guild" does not match inside
        // "guildexpdungeon", and the link tag written here is not matched again in a later round.
        text = replaceAll(text, "<" + name + ">", std::string("<color=") + color + "><u><link=" + name + ">");
        text = replaceAll(text, "</" + name + ">", "</link></u></color>");
    }
    return text;
}

std::string TextLinkHandlerHelper::convertLink(std::string_view fmt, std::string_view param) {
    std::string text = convertTags(std::string(fmt));
    const auto names = split(text, '@');
    // Only a text of exactly two parts can be a category and a key; others return with just their
    // tags converted.
    if (names.size() != 2) return text;
    const std::string_view category = names[0], key = names[1];
    const std::string found = LocalStringMgr::getString(category, key, true);
    const auto has = [&found](const char* place) { return found.find(place) != std::string::npos; };
    // An entry with both places needs two values, but there is only one param.
    if (found.empty() || (has("{0}") && has("{1}"))) return text; // anybody may write such names in the chat
    return has("{0}") ? std::string(LocalStringMgr::getFormat(category, key, {param})) : found;
}

} // namespace game
