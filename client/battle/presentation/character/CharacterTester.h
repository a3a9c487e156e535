#pragma once

#include <string>

#include "client/ui/helpers/EditorTime.h"
#include "engine/animation/Animation.h"

namespace game {

class Character;

// For developers: holds a character in one animation, which goes by real time and can be stopped. On an
// object of its own, which goes as soon as the character does something else.
class CharacterTester : public Component {
public:
    Ref<Character> chr;
    WrapMode wrapmode = WrapMode::Loop; // any other one plays it once
    bool playing = false;

    void Set(const std::string& ani); // the one to look at

    void onFrame() override;
    void onDestroy() override; // the character goes on by itself

private:
    Ref<AnimationState> testani_;
    EditorTime editorTime_;
};

} // namespace game
