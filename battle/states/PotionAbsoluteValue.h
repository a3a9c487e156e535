#pragma once

namespace game {

class ISynchronizer;

// What a potion still gives, of HP or MP.
class PotionAbsoluteValue {
public:
    float checkRemain = 0;

    void sync(ISynchronizer& s);

    bool operator==(const PotionAbsoluteValue&) const = default;
};

} // namespace game
