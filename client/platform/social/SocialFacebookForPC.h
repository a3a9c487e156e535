#pragma once

#include <optional>

#include "client/platform/social/SocialProvider.h"

namespace game {

// A desktop has no social network: this one stands for it, with friends who are made up.
class SocialFacebookForPC : public SocialProvider {
public:
    std::string ProviderName() const override { return "facebook"; }
    const SocialUser* LocalUser() const override { return localUser_ ? &*localUser_ : nullptr; }
    const std::vector<SocialUser>& Friends() const override { return friends_; }
    const std::string& AccessToken() const override { return accessToken_; }

protected:
    Request OnInit() override;
    Request OnRegister() override;
    Request OnLogout() override;
    Request OnUnregister() override { return OnLogout(); }
    Request OnLoadLocalUser() override;
    Request OnLoadFriends() override;
    Request OnSendMessage(std::string receiverId, std::string message) override; // nobody gets it

private:
    std::optional<SocialUser> localUser_;
    std::vector<SocialUser> friends_;
    std::string accessToken_;
};

} // namespace game
