#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/generic/Event.h"

namespace game {

class MailSchema;
class RewardInfo;
enum class MailCategoryType : int32_t;

// The character's mailbox, as far as it was loaded, page by page.
class MailStock {
public:
    using Mails = std::vector<std::shared_ptr<MailSchema>>;

    static constexpr float RefreshMailStocksPeriod = 300; // seconds, in which it is loaded again by itself

    static void init();       // hears of new mails from now on
    static void ClearMails(); // another character plays

    // --- The mails ---

    static const Mails& mails() { return mails_; } // newest first
    static Mails getMails(MailCategoryType category);
    static int32_t mailCount() { return totalCount_; } // in the whole mailbox
    static bool hasMore() { return static_cast<int32_t>(mails_.size()) < totalCount_; }
    inline static bool needRefresh = false; // since a mail has come

    // USec, saved on this device; 0 for an empty mailbox.
    static uint32_t lastestMailTime();
    static void SetLastestMailTime(uint32_t time);

    // --- What is asked of the server ---

    static void refreshMailStatus();
    // Loads the newest mails, or those that follow what is there. One page at a time: nothing happens while
    // one is on its way, unless waitServerNotify is cleared.
    static void refreshMails(bool fromStart);
    inline static bool waitServerNotify = false;
    // Deletes mails, which leave the mailbox at once. The callback, which may be empty, waits for the answer.
    static void Delete(const Mails& mails, std::function<void()> callback);
    // Takes what is in these mails, or in all mails if the list is absent, and tells the player the result.
    // The callbacks, which may be empty, come after that.
    static void receive(const List<std::shared_ptr<MailSchema>>& mailsToReceive,
                        std::function<void()> callback,
                        std::function<void(const RewardInfo*)> callbackReward);

    // --- What the server says ---

    static void OnNewMail(uint32_t mailTime, int32_t cnt); // the time of the newest one and the number of all
    static void addMails(const List<std::shared_ptr<MailSchema>>& mails);

    static Event<> onMailListChanged; // a page has come, or all are to be asked for anew
    static Event<> onNewMail;

private:
    class NetHandler;

    // Asks for mails from before that time. After a page that does not reach down to `known`, the time of the
    // newest mail that was there before, it asks for the next one; 0 for a single page. One that brings
    // nothing new is followed by the one below, if goesOnBelow is set.
    static void ask(uint32_t startTime, bool goesOnBelow, uint32_t known);
    static bool isNew(const std::shared_ptr<MailSchema>& mail); // neither there nor about to be deleted
    static void removeMail(uint64_t mailUid);

    inline static Mails mails_;
    inline static int32_t totalCount_ = 0;
};

} // namespace game
