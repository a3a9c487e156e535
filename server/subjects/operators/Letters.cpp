#include "server/subjects/operators/Letters.h"

#include <algorithm>
#include <set>

#include "core/generic/EnumUtil.h"
#include "core/generic/Exception.h"
#include "core/json/JsonSerialize.h"
#include "core/log/Logger.h"
#include "core/text/TextUtil.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "records/mail/MailRewardItem.h"
#include "records/mail/MailSchema.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/State.h"
#include "server/accounts/Account.h"
#include "server/subjects/Mailbox.h"

namespace game {
namespace {

// When each letter has come into the file.
struct Posted {
    List<int32_t> numbers;
    List<uint64_t> times; // USec
    void sync(ISynchronizer& s) {
        s.sync("numbers", numbers);
        s.sync("times", times);
    }
};
const SharedState<Posted> posted("postedletters");

struct Had {
    List<int32_t> numbers;
    void sync(ISynchronizer& s) { s.sync("numbers", numbers); }
};
const AccountState<Had> had("operatorsletters");

struct OnOffer {
    std::vector<OperatorsLetter> letters;
};
const SharedState<OnOffer> onOffer("lettersonoffer");

MailRewardItem elementOf(const OperatorsLetter::Gift& gift) {
    MailRewardItem element;
    element.count = toText(gift.count);
    if (RewardType points{}; EnumUtil<RewardType>::TryParse(gift.thing, false, points)) {
        element.type = MailRewardItemTypeText::Point;
        element.id = toText(static_cast<int32_t>(points));
        return element;
    }
    ItemType type{};
    const bool isNamed = EnumUtil<ItemType>::TryParse(gift.thing, false, type);
    const ItemData* const item = isNamed ? Data::GetItemData(type) : nullptr;
    if (!item) throw FormatException(format("No thing is called \"{0}\"", gift.thing));
    element.type = item->isStackable() ? MailRewardItemTypeText::Material : MailRewardItemTypeText::Item;
    element.id = toText(static_cast<int32_t>(type));
    return element;
}

std::string gifts(const OperatorsLetter& letter) {
    std::vector<MailRewardItem> elements;
    for (const auto& gift : letter.gifts) {
        const MailRewardItem element = elementOf(gift);
        const bool isAlone = element.type == MailRewardItemTypeText::Item; // each is a thing of its own
        elements.insert(elements.end(), static_cast<std::size_t>(isAlone ? gift.count : 1), element);
    }
    return elements.empty() ? "" : JsonSerialize::serializeToJson(elements);
}

// Whether the letter is for this character. Characters that were made after it do not get it: otherwise
// players could make new ones for the gifts.
bool isFor(const Player& player, const OperatorsLetter& letter, uint64_t since) {
    const bool isNamed = letter.to.empty() || equalsIgnoreCase(letter.to.get(), player.team->Name().get());
    return isNamed && player.team->team.created <= since &&
           Mailbox::hasRoom(player.server, player.team->Id());
}

void deliver(GameServer& server) {
    const auto& letters = onOffer.of(server).letters;
    if (letters.empty()) return;
    const Posted& all = posted.of(server);
    for (const auto& [id, player] : server.players) {
        if (!player->team) continue;
        for (const OperatorsLetter& letter : letters) {
            auto& numbers = had.of(*player).numbers;
            if (std::ranges::count(*numbers, letter.number) > 0) continue;
            const auto place = std::ranges::find(*all.numbers, letter.number) - all.numbers->begin();
            if (!isFor(*player, letter, all.times[static_cast<std::size_t>(place)])) continue;
            numbers.edit().push_back(letter.number);
            const auto mail =
                Mailbox::write(player->team->Id(), MailType::OperationTool,
                               Mailbox::asValue(letter.title.get()), Mailbox::asValue(letter.text.get()));
            mail->reward = gifts(letter);
            Mailbox::send(server, mail);
            player->account->hasChanged = true;
            Logger::Info(format("{0} has the operators' letter {1}", player->team->Name(), letter.number),
                         player->connection.sessionIdx());
        }
    }
}
const Chore postman(deliver);

} // namespace

void OperatorsLetters::check(const std::vector<OperatorsLetter>& letters) {
    constexpr int32_t mostAlone = 100;
    std::set<int32_t> numbers;
    for (const OperatorsLetter& letter : letters) {
        if (letter.number < 1 || !numbers.insert(letter.number).second)
            throw FormatException(format("The letter \"{0}\" needs a number of its own", letter.title));
        for (const auto& gift : letter.gifts) {
            const bool isAlone = elementOf(gift).type == MailRewardItemTypeText::Item;
            if (gift.count < 1 || (isAlone && gift.count > mostAlone))
                throw FormatException(format("Nobody can have {0} of \"{1}\"", gift.count, gift.thing));
        }
    }
}

void OperatorsLetters::post(GameServer& server, std::vector<OperatorsLetter> letters) {
    Posted& all = posted.of(server);
    for (const OperatorsLetter& letter : letters) {
        if (std::ranges::count(*all.numbers, letter.number) > 0) continue;
        all.numbers.edit().push_back(letter.number);
        all.times.edit().push_back(TimeUtil::GetCurrentUSec());
    }
    onOffer.of(server).letters = std::move(letters);
}

} // namespace game
