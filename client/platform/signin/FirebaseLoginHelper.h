#pragma once

namespace game {

// The cloud service through which some editions sign in.
struct FirebaseLoginHelper {
    inline static bool GuestBindingMode = false; // the guest who signs in will link an account at once
};

} // namespace game
