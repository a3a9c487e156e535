#pragma once

#include <string>

namespace game {

// The language and region whose names for days and months a text uses, such as "ko-KR". Letter case does not
// count in the name.
class CultureInfo {
public:
    // Throws for a text that is no culture's name.
    explicit CultureInfo(std::string name);

    const std::string& Name() const { return name_; }

private:
    std::string name_;
};

} // namespace game
