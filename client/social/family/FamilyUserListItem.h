#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Parts.h"

namespace game {

class AvatarWidget;
class FamilySchema;
enum class FamilyState : int32_t;

namespace NetMsg {
class FamilyMemberInfo;
}

// A relative of the player in a list, or a request for a marriage or an adoption, with the answers to it.
class FamilyUserListItem : public Component {
public:
    Ref<AvatarWidget> avatar;
    Ref<AvatarWidget> avatar02; // the other parent of who wants to adopt the player
    Ref<Label> Txt_roleValue, Txt_status, Txt_remain;
    Ref<ItemIconWidget> ringIcon;
    Ref<SceneObject> recievedImage; // he has to answer

    Ref<Button> Btn_propose, Btn_proposeCancel;     // accepts or refuses a proposal
    Ref<Button> Btn_child_accept, Btn_child_reject; // accepts or refuses to be adopted
    Ref<Button> Btn_spouse_accept;                  // wants the adoption, too
    Ref<Button> Btn_spouse_reject;                  // takes his own wish back
    Ref<Button> Btn_spouse_reject02;                // does not want it
    Ref<Button> Btn_delete_child_request, Btn_delete_child_cancel, Btn_delete_child_refuse,
        Btn_delete_child_agree;

    void Set(std::shared_ptr<NetMsg::FamilyMemberInfo> member);
    void Set(std::shared_ptr<FamilySchema> request);
    uint64_t teamId() const; // the other one, 0 for nobody

    void onCreate() override;
    COMPONENT

private:
    void reset();
    void showRole(const std::string& key);
    void showStatus(const std::string& key);
    void showMember();
    void showProposal();
    void showAdoption();
    void offerRemoval(FamilyState state);

    void answerProposal();
    void answerAdoption();
    void refuse();
    template <class Message>
    void send(uint64_t Message::*who, uint64_t id);
    template <class Message>
    void answer(uint64_t Message::*who, uint64_t id, bool accepted);

    std::shared_ptr<NetMsg::FamilyMemberInfo> memberInfo_; // one of these two, once it was set
    std::shared_ptr<FamilySchema> request_;
};

} // namespace game
