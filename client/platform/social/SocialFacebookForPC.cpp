/*
 * Plays a social network with answers that are made up on the spot. Each request waits for a
 * moment, changes at most the fields behind the getters, and ends with Success, so callers see the
 * delays of a network but none of its failures.
 */
#include "client/platform/social/SocialFacebookForPC.h"

#include "core/random/MersenneTwister.h"
#include "core/text/NumberText.h"

namespace game {

constexpr double answerTime = 1; // seconds

SocialProvider::Request SocialFacebookForPC::OnInit() {
    co_await seconds(0.1);
    co_return SocialErrorType::Success;
}

SocialProvider::Request SocialFacebookForPC::OnRegister() {
    co_await seconds(answerTime);
    accessToken_ = "abcdefghijklmnopqrstuvwxyz"; // opens nothing
    co_return SocialErrorType::Success;
}
SocialProvider::Request SocialFacebookForPC::OnLogout() {
    co_await seconds(answerTime);
    // Only the token goes. The local user and the friends stay until they are loaded again.
    accessToken_.clear();
    co_return SocialErrorType::Success;
}

SocialProvider::Request SocialFacebookForPC::OnLoadLocalUser() {
    co_await seconds(answerTime);
    localUser_ = SocialUser{.UserId = "3456", .Nickname = "Test", .Installed = true};
    co_return SocialErrorType::Success;
}

SocialProvider::Request SocialFacebookForPC::OnLoadFriends() {
    constexpr int32_t count = 199, percentWhoPlay = 10;
    co_await seconds(answerTime);
    // Emptied after the wait, so the former list can be read until then, and a second load does
    // not double it.
    friends_.clear();
    for (int32_t i = 1; i <= count; ++i) {
        SocialUser user{.UserId = toText(i),
                        .Nickname = "Test" + toText(i),
                        .Installed = MersenneTwister::Range(0, 100) < percentWhoPlay};
        // Only those who play have a team: friend 7 is "Test7", and if he plays, his team is
        // "Team7".
        if (user.Installed) user.TeamNames.push_back("Team" + toText(i));
        friends_.push_back(std::move(user));
    }
    co_return SocialErrorType::Success;
}

SocialProvider::Request SocialFacebookForPC::OnSendMessage(std::string, std::string) {
    co_await seconds(answerTime);
    co_return SocialErrorType::Success;
}

} // namespace game
