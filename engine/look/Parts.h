#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "engine/objects/SceneObject.h"

namespace game {

// What a part is in the window that it belongs to.
enum class Role {
    Title,
    Close,
    Tab,
    Picture, // an icon, a portrait, the place of a thing
    Mark,    // a word that is shown or hidden as a whole: "No trade"
    Fact,    // a value with its name: "Members 12 / 50"
    Text,
    Field, // what a player writes, moves or turns; a bar
    Group, // parts of its own
    List,  // also a group that has one
    Button,
    Unseen
};

// The parts of an object by their roles, which follow from their classes first and from their names second.
class Parts {
public:
    // With `titled` the first name is the title where nothing else is.
    explicit Parts(const std::vector<SceneObject*>& all, bool titled = true);

    std::vector<SceneObject*>& operator[](Role role) { return all_[static_cast<std::size_t>(role)]; }
    const std::vector<SceneObject*>& operator[](Role role) const {
        return all_[static_cast<std::size_t>(role)];
    }
    // How many have one of these roles; all of them.
    std::size_t count(std::initializer_list<Role> roles) const;
    std::size_t count() const;

    static Role roleOf(const SceneObject& part);
    // Whether a word of its name is one of these.
    static bool says(const SceneObject& part, std::initializer_list<std::string_view> words);
    static bool namesText(const SceneObject& part); // by its name it explains something: "tmp_desc"
    // The size that the part has by its template; none where the layout decides.
    static Vector2 ownSize(const SceneObject& part);

private:
    std::array<std::vector<SceneObject*>, static_cast<std::size_t>(Role::Unseen) + 1> all_;
};

} // namespace game
