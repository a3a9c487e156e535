#include "server/subjects/operators/Letters.h"

#include <algorithm>
#include <map>
#include <set>

#include "core/generic/EnumUtil.h"
#include "core/generic/Exception.h"
#include "core/json/JsonSerialize.h"
#include "core/log/Logger.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/pets/PetTable.h"
#include "data/pets/VehicleTable.h"
#include "records/mail/MailRewardItem.h"
#include "records/mail/MailSchema.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/State.h"
#include "server/accounts/Account.h"
#include "server/subjects/LostThings.h"
#include "server/subjects/operators/LoggedItems.h"
#include "server/subjects/social/Mailbox.h"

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

// Letters to one character that has had them.
struct Taken {
    List<std::string> letters; // numbers and names
    void sync(ISynchronizer& s) { s.sync("letters", letters); }
};
const SharedState<Taken> taken("takenletters");
std::string keyOf(const OperatorsLetter& letter) {
    return format("{0} {1}", letter.number, toLower(letter.to.get()));
}

struct OnOffer {
    std::vector<OperatorsLetter> letters;
};
const SharedState<OnOffer> onOffer("lettersonoffer");

// Whether each of the things stands alone, in no stack.
bool isAlone(const MailRewardItem& element) {
    namespace Kind = MailRewardItemTypeText;
    return element.type == Kind::Item || element.type == Kind::Pet || element.type == Kind::Vehicle;
}

MailRewardItem elementOf(const OperatorsLetter::Gift& gift) {
    MailRewardItem element;
    RewardType points{};
    if (EnumUtil<RewardType>::TryParse(gift.thing, false, points) && MailRewardItem::canBring(points)) {
        element.type = MailRewardItemTypeText::Point;
        element.id = toText(static_cast<int32_t>(points));
    } else if (const bool isPet = Data::PetTable()->Get(gift.thing);
               isPet || Data::VehicleTable()->Get(gift.thing)) {
        element.type = isPet ? MailRewardItemTypeText::Pet : MailRewardItemTypeText::Vehicle;
        element.id = gift.thing;
    } else if (const auto item = LoggedItems::read(*gift.thing)) {
        element = *item;
    } else {
        throw FormatException(format("No thing is called \"{0}\"", gift.thing));
    }
    element.count = toText(gift.count);
    return element;
}

std::string gifts(const OperatorsLetter& letter) {
    std::vector<MailRewardItem> elements;
    for (const auto& gift : letter.gifts) {
        const MailRewardItem element = elementOf(gift);
        elements.insert(elements.end(), static_cast<std::size_t>(isAlone(element) ? gift.count : 1), element);
    }
    return elements.empty() ? "" : JsonSerialize::serializeToJson(elements);
}

// Whether the letter is for this character. Characters that were made after it do not get it: otherwise
// players could make new ones for the gifts. Nor do those who take over the name of who had it. Who was made
// tomorrow began when the clock was wrong, and gets it.
bool isFor(const Player& player, const OperatorsLetter& letter, uint64_t since) {
    const uint32_t created = player.team->team.created;
    const bool wasThere = created <= since || created > TimeUtil::GetCurrentUSec();
    const auto isNamed = [&] { return equalsIgnoreCase(letter.to.get(), player.team->Name().get()); };
    const auto isTaken = [&] { return std::ranges::count(*taken.seenBy(player).letters, keyOf(letter)) > 0; };
    return wasThere && (letter.to.empty() || (isNamed() && !isTaken())) &&
           Mailbox::hasRoom(player.server, player.team->Id());
}

template <class Row>
void forgetLost(List<std::shared_ptr<Row>>& lost, int32_t count, const auto& isIt) {
    for (int32_t i = 0; i < count; ++i) {
        const auto found = std::ranges::find_if(lost, [&](const auto& each) { return isIt(*each); });
        if (found == lost.end()) return;
        lost.edit().erase(lost.edit().begin() + (found - lost.begin()));
    }
}
// Some events give back what a character has lost. What the operators send to him alone is forgotten there:
// otherwise he would have it twice.
void forgetLost(const Player& player, const OperatorsLetter& letter) {
    if (letter.to.empty()) return;
    LostThings& lost = lostThings.of(player);
    for (const auto& gift : letter.gifts) {
        const MailRewardItem element = elementOf(gift);
        const auto isIt = [&](const auto& companion) { return companion.type == gift.thing; };
        forgetLost(lost.pets, gift.count, isIt);
        forgetLost(lost.vehicles, gift.count, isIt);
        forgetLost(lost.items, gift.count, [&](const ItemDestroyedSchema& item) {
            return ItemType{item.type} == element.getItemType() && item.strengthen == element.getStrengthen();
        });
    }
}

void deliver(GameServer& server) {
    const auto& letters = onOffer.of(server).letters;
    if (letters.empty()) return;
    const Posted& all = posted.of(server);
    for (Player* const player : server.playing()) {
        for (const OperatorsLetter& letter : letters) {
            auto& numbers = had.of(*player).numbers;
            if (std::ranges::count(*numbers, letter.number) > 0) continue;
            const auto place = std::ranges::find(*all.numbers, letter.number) - all.numbers->begin();
            if (!isFor(*player, letter, all.times[static_cast<std::size_t>(place)])) continue;
            numbers.edit().push_back(letter.number);
            if (!letter.to.empty()) taken.of(server).letters.edit().push_back(keyOf(letter));
            const auto mail =
                Mailbox::write(player->team->Id(), MailType::OperationTool,
                               Mailbox::asValue(letter.title.get()), Mailbox::asValue(letter.text.get()));
            mail->reward = gifts(letter);
            Mailbox::send(server, mail);
            forgetLost(*player, letter);
            player->account->hasChanged = true;
            Logger::Info(format("{0} has the operators' letter {1}", player->team->Name(), letter.number),
                         player->connection.sessionIdx());
        }
    }
}
const Chore postman(deliver);

// How many of them a character can take at once, as he does with all that is in a letter.
int32_t mostOf(const Text& type) {
    constexpr int32_t mostItems = 100;
    const auto& limits = Data::LoadedTable<GameParameters>();
    if (type == MailRewardItemTypeText::Pet) return limits.MaxPetCount;
    return type == MailRewardItemTypeText::Vehicle ? limits.MaxVehicleCount : mostItems;
}

// Throws what is wrong with it.
void check(const OperatorsLetter& letter, std::set<int32_t>& numbers) {
    if (letter.number < 1 || !numbers.insert(letter.number).second)
        throw FormatException(format("The letter \"{0}\" needs a number of its own", letter.title));
    std::map<std::string, int64_t> alone; // by their types
    for (const auto& gift : letter.gifts) {
        const MailRewardItem element = elementOf(gift);
        const bool isTooMuch =
            isAlone(element) && (alone[element.type.get()] += gift.count) > mostOf(element.type);
        if (gift.count < 1 || isTooMuch)
            throw FormatException(format("Nobody can have {0} of \"{1}\"", gift.count, gift.thing));
    }
    constexpr std::size_t longest = 50'000; // bytes: no packet would hold the mailbox of who has it
    const std::size_t length = letter.title->size() + letter.text->size() + gifts(letter).size();
    if (length > longest)
        throw FormatException(format("It has {0} bytes, and may have {1}", length, longest));
}

} // namespace

void OperatorsLetters::keepSound(std::vector<OperatorsLetter>& letters) {
    std::set<int32_t> numbers;
    std::erase_if(letters, [&](const OperatorsLetter& letter) {
        try {
            check(letter, numbers);
            return false;
        } catch (const std::exception& e) {
            Logger::Error(format("The operators' letter {0} is left out: {1}", letter.number, e.what()));
            return true;
        }
    });
}

// Warns of a new or changed letter with an old number, which comes to nobody who has had that.
static void tellOldNumber(const std::vector<OperatorsLetter>& before, const OperatorsLetter& letter,
                          uint64_t since) {
    if (!std::ranges::count(before, letter))
        Logger::Info(format(
            "Letter {0} is there since {1}. Who has had one of that number gets no other", letter.number,
            TimeUtil::FromUSecToLocal(static_cast<uint32_t>(since)).text("yyyy-MM-dd HH:mm")));
}

void OperatorsLetters::post(GameServer& server, std::vector<OperatorsLetter> letters) {
    Posted& all = posted.of(server);
    for (uint64_t& time : all.times.edit()) // else it is for all who begin until then
        time = std::min<uint64_t>(time, TimeUtil::GetCurrentUSec());
    for (const OperatorsLetter& letter : letters) {
        const auto known = std::ranges::find(*all.numbers, letter.number);
        if (known != all.numbers->end()) {
            tellOldNumber(onOffer.of(server).letters, letter, all.times[known - all.numbers->begin()]);
            continue;
        }
        all.numbers.edit().push_back(letter.number);
        all.times.edit().push_back(TimeUtil::GetCurrentUSec());
    }
    onOffer.of(server).letters = std::move(letters);
}

} // namespace game
