#include "engine/look/Parts.h"

#include <algorithm>

#include "engine/look/AutoLayout.h"
#include "engine/look/PartName.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/layout/LayoutElement.h"

namespace game {

bool Parts::says(const SceneObject& part, std::initializer_list<std::string_view> words) {
    const auto& own = PartName::words(part.name);
    return std::ranges::any_of(own,
                               [&](const std::string& each) { return std::ranges::count(words, each) > 0; });
}

Vector2 Parts::ownSize(const SceneObject& part) {
    const auto* own = part.get<LayoutElement>();
    return own && own->preferredWidth > 0 && own->preferredHeight > 0
               ? Vector2(own->preferredWidth, own->preferredHeight)
               : Vector2();
}

static bool endsIn(const SceneObject& part, std::string_view end) {
    const auto& own = PartName::words(part.name);
    return std::ranges::any_of(own, [=](const std::string& word) { return word.ends_with(end); });
}

// The number of letters that a player sees, without tags.
static std::size_t lettersOf(std::string_view text) {
    std::size_t count = 0;
    bool inTag = false;
    for (const char each : text) {
        if (each == '<') inTag = true;
        const bool begins = (each & 0xC0) != 0x80; // later bytes of a letter
        if (begins && !inTag) ++count;
        if (each == '>') inTag = false;
    }
    return count;
}

bool Parts::namesText(const SceneObject& part) {
    return says(part, {"desc", "description", "msg", "message", "notice", "text", "body", "hint", "letter"});
}

static Role roleOfText(const SceneObject& part) {
    if (part.get<Label>()->text.empty()) return Role::Unseen; // nobody has set it
    if (endsIn(part, "title")) return Role::Title;
    constexpr std::size_t most = 40; // letters of a fact
    const bool isText = lettersOf(part.get<Label>()->text) > most || Parts::namesText(part);
    return isText ? Role::Text : Role::Fact;
}

// Whether the part shows its name: a plain object has nothing else to show, unless it only marks a place.
static bool isMark(const SceneObject& part) {
    return part.children().empty() && part.components().size() <= 1 &&
           !Parts::says(part, {"fx", "eff", "effect", "pivot", "root", "anchor", "obj", "area", "parent",
                               "cover", "template", "darken", "shade", "mask", "line", "bg"});
}

// The place of a thing: no wider than it is high.
static bool isPlace(const SceneObject& part) {
    const Vector2 own = Parts::ownSize(part);
    return part.get<Image>() && own.x > 0 && own.x <= own.y * 1.2f;
}
// Whether the part is a place for a picture, or a picture alone.
static bool isPicture(const SceneObject& part) {
    if (const auto* parts = part.get<AutoLayout>()) return parts->kind() == AutoLayout::Kind::Tile;
    return isPlace(part) || (part.get<Image>() && part.children().empty());
}

// What has a button may still be something else: a picture or a text that can be pressed.
Role Parts::roleOf(const SceneObject& part) {
    const auto isTab = [](const Component* each) { return each->type().name.starts_with("Tab"); };
    if (std::ranges::any_of(part.components(), isTab)) return Role::Tab;
    if (part.get<Label>()) return roleOfText(part);
    const auto* parts = part.get<AutoLayout>();
    const auto* control = part.get<Control>();
    const auto* button = part.get<Button>();
    if (button && !parts && !isPlace(part) && part.getInTree<Label>(true))
        return says(part, {"close"}) ? Role::Close : Role::Button;
    if (part.get<ScrollView>()) return Role::List;
    if (control && !button) return Role::Field;
    const auto* ground = part.get<Image>();
    if (isMark(part) || (ground && ground->style == "badge")) return Role::Mark;
    if (isPicture(part)) return Role::Picture;
    if (!part.getInTree<Graphic>(true)) return Role::Unseen;
    return parts && parts->hasList() ? Role::List : Role::Group;
}

Parts::Parts(const std::vector<SceneObject*>& all, bool titled) {
    for (SceneObject* each : all) (*this)[roleOf(*each)].push_back(each);
    auto& facts = (*this)[Role::Fact];
    const auto name =
        std::ranges::find_if(facts, [](const SceneObject* each) { return endsIn(*each, "name"); });
    if (!titled || !(*this)[Role::Title].empty() || name == facts.end()) return;
    (*this)[Role::Title].push_back(*name);
    facts.erase(name);
}

std::size_t Parts::count() const {
    std::size_t count = 0;
    for (const auto& each : all_) count += each.size();
    return count;
}
std::size_t Parts::count(std::initializer_list<Role> roles) const {
    std::size_t count = 0;
    for (const Role each : roles) count += (*this)[each].size();
    return count;
}

} // namespace game
