#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <vector>

#include "core/containers/Maybe.h"
#include "records/exchange/ExchangeSchema.h"
#include "records/team/items/ItemSchema.h"
#include "server/State.h"
#include "sync/ISyncObject.h"
#include "sync/ISynchronizer.h"

namespace game {

// The market, on which characters sell to each other. What they offer has left their bags and lies here until
// somebody buys it, they take it back or its time is over: see OffersOver.
struct Market {
    struct Offer : ISyncObjectNullable {
        std::shared_ptr<ExchangeSchema> row;
        std::shared_ptr<ItemSchema> item; // with all that the row does not tell; null for a material
        // Whether a table names the thing now. Otherwise the offer waits until one does, and nobody sees it.
        bool isKnown() const;
        void sync(ISynchronizer& s) override;
    };
    // What was paid lately for one type of thing, as it is found. Of many at once some count: two friends
    // could sell each other a thousand for nothing, and buy cheaply from all who believe that price.
    struct Sales : ISyncObjectNullable {
        int32_t itemType = 0;
        int64_t pieces = 0, price = 0;
        int32_t highest = 0; // of a piece
        void fade();         // each day, as prices change over the months
        void sync(ISynchronizer& s) override;
    };

    List<std::shared_ptr<Offer>> offers; // the newest last
    List<std::shared_ptr<Sales>> sales;
    uint32_t tradersBack = 0; // USec

    void sync(ISynchronizer& s);
    // Each offer has a row of its own. Only those that somebody has found, added, removed or sold are saved.
    std::map<uint64_t, ISyncObject*> parts();
    std::map<uint64_t, ISyncObject*> changedParts();
    void readPart(ISynchronizer& s);

    // The market, filled each day with offers of its own traders, so that it is never empty.
    static Market& of(GameServer& server);
    static const Market& seenBy(GameServer& server); // for who changes nothing: see SharedState

    Offer* find(uint64_t id); // null for none, and for what is not known
    void add(std::shared_ptr<ExchangeSchema> row, std::shared_ptr<ItemSchema> item);
    void remove(const Offer& offer);
    // Ends an offer whose time is over. It waits for its seller alone, who hears of it when nobody has bought
    // it.
    void end(GameServer& server, const std::shared_ptr<Offer>& offer);
    // Marks an offer as sold. It stays until the seller collects the price, which tells others what such a
    // thing is worth if it counts.
    void sell(Offer& offer, bool counts = true);
    const Sales* salesOf(int32_t itemType) const; // null when nobody has bought any yet
    // Removes the offers of a deleted character, which takes nothing back and collects nothing.
    void forget(uint64_t teamId);

private:
    Offer* offerOf(uint64_t id) const;
    void count(const ExchangeSchema& sold);
    void removeAll(const std::function<bool(const Offer&)>& areGone);
    void forgetGone(GameServer& server);
    bool areGoodsDue(uint32_t now) const;
    void bringGoods(uint32_t now);

    std::set<uint64_t> changed_; // by their ids
};

// What a character has offered whose time is over, sold or not. It waits for him alone, as long as he likes,
// and takes no place of others.
struct OffersOver {
    List<std::shared_ptr<Market::Offer>> offers;
    void sync(ISynchronizer& s);
};
inline const CharacterState<OffersOver> offersOver("offersover");

// What others have bought of a character lately. When operators bring it back from a copy, it has none of
// that.
struct SoldThings {
    List<std::shared_ptr<ExchangeSchema>> all;
    void sync(ISynchronizer& s);
    void add(std::shared_ptr<ExchangeSchema> sold);
};
inline const CharacterState<SoldThings> soldThings("soldthings");

// What a character has bought of others lately, as it was then, and what it has paid of its own crystals.
// When operators bring it back from a copy, the deal holds: else it would have the crystals that others have
// now.
struct BoughtThings {
    List<std::shared_ptr<Market::Offer>> all; // which end with the deal
    void sync(ISynchronizer& s);
    void add(const Market::Offer& bought, uint64_t teamId, int64_t paid);
};
inline const CharacterState<BoughtThings> boughtThings("boughtthings");

// How many crystals were paid on the market.
struct MarketTurnover {
    int64_t present = 0, before = 0; // since the castles were last paid, and in the time before
    void sync(ISynchronizer& s) {
        s.sync("present", present);
        s.sync("before", before);
    }
};
inline const SharedState<MarketTurnover> marketTurnover("marketturnover");

} // namespace game
