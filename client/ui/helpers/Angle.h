#pragma once

namespace game {

// An angle, given in degrees or radians.
class Angle {
public:
    explicit Angle(float deg = 0) { SetValueInDeg(deg); }

    void SetValueInRad(float rad) { valueInRad_ = rad; }
    float GetValueInRad() const { return valueInRad_; }
    void SetValueInDeg(float deg) { valueInRad_ = deg * 0.017453292f; }
    float GetValueInDeg() const { return valueInRad_ * 57.29578f; }

private:
    float valueInRad_;
};

} // namespace game
