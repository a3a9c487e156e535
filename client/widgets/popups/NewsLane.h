#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/widgets/popups/PopUpBase.h"

namespace game {

// All that appears by itself takes turns here: one at a time, what matters more first, and nothing while the
// player is busy with a window, a question, a talk or a lesson. What matters more also takes the place of
// what is shown, which comes again behind it unless it is no news any more by then.
//
// A TimedPopUp is in it by itself. How much it matters says its line in the list with which the source file
// begins: the one place to which a new kind is added.
class NewsLane : public Component {
public:
    // Shows it when its turn comes, perhaps now; until then it is coming. Once more for one that waits or is
    // shown: it has something newer to say.
    static void enter(PopUpBase& news, std::function<void()> show);
    static bool (*isPlayerBusy)();           // the interface knows it
    static std::vector<std::string> kinds(); // the classes in that list, in its order

    void onCreate() override { instance_ = this; }
    void onFrame() override;
    COMPONENT

private:
    struct Entry {
        Ref<PopUpBase> news;
        std::function<void()> show;
        std::size_t rank = 0; // 0 matters most
        double end = 0;       // of its being news, on the clock of the frames
    };

    void take(Entry entry);
    void wait(Entry entry);
    void advance();
    void forgetOld();
    bool isShown() const { return shown_.news && shown_.news->isActive(); }

    inline static Ref<NewsLane> instance_;
    std::vector<Entry> waiting_; // what matters most first
    Entry shown_;
};

} // namespace game
