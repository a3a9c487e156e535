#pragma once

namespace game {

class SceneObject;

// The windows that stay above all others.
namespace Overlays {

SceneObject* root();                    // of all of them; none without windows
SceneObject* around(SceneObject* part); // the one that it belongs to, none for what is elsewhere

} // namespace Overlays
} // namespace game
