#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "core/generic/Event.h"
#include "data/store/SpecialOfferPopupTable.h"

namespace game {

// Which special offers fit the player now. One after the other comes up by itself, each once. From then on it
// runs for a while: players find it in the main menu.
//
// What is static answers at any time: without the module there are no offers.
class SpecialOfferManager : public ModuleBase<SpecialOfferManager> {
public:
    using Offer = SpecialOfferPopupData;
    using OfferType = Offer::SpecialOfferPopupType;

    static Event<> changed; // other offers run, or until another time

    // Finds those of a type that are due. The value is the character's level, or the days of his absence.
    void checkSpecialOffer(OfferType type, int32_t value);
    const Offer* popNewOffer();                   // null when none is due
    void ClearSpecialOffers() { ready_.clear(); } // none is due any more
    void showNext() { comesUp_ = true; }          // with the next frame, or after a loading screen

    static const std::vector<const Offer*>& GetManageList(); // those that run
    static bool isShowAbleSpOffers() { return !GetManageList().empty(); }
    static uint32_t getNextRemainTime();               // USec of the first end among them, 0 for none
    static uint32_t getRemainTime(const Offer& offer); // USec of its end, 0 for none
    void forcedRrefresh();                             // now, not within a second

    static void DoNotOpenToday(std::string_view offerId); // only for those that lead to the store

    Routine DoInit(TaskToken taskToken) override;
    void DoRelease() override {}
    void OnLogOut() override { ClearSpecialOffers(); }
    void onFrame() override;

private:
    void checkAll();
    bool isDue(const Offer& offer, int32_t value);
    void dropOld();

    std::vector<const Offer*> ready_, running_;
    std::vector<const Offer*> told_; // that lead to the store: once in a run of the program
    uint32_t lastRefresh_ = 0;       // USec
    uint32_t firstEnd_ = 0;          // of those that run, USec
    bool comesUp_ = false;
};

} // namespace game
