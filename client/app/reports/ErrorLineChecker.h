#pragma once

#include <cstdint>
#include <string>

namespace game {

// Reports when a block is left without having come to its end, or lacks something that it needs:
//
//     ErrorLineChecker guard("Harvest", "onFrame", id);
//     guard.Check("target", target);
//     ...
//     guard.Complete();
//
// A guard reports at most once.
class ErrorLineChecker {
public:
    ErrorLineChecker(std::string classname, std::string method, std::string argument);
    ~ErrorLineChecker() { Dispose(); }
    ErrorLineChecker(const ErrorLineChecker&) = delete;
    ErrorLineChecker& operator=(const ErrorLineChecker&) = delete;

    void Check(int32_t checkPoint) { checkPoint_ = checkPoint; } // how far it has come
    void Check(const std::string& name, const void* obj);        // a Ref too
    void Complete() { completed_ = true; }
    void Dispose(); // ends the block early

private:
    void report(const std::string& desc);

    const std::string subject_;
    int32_t checkPoint_ = 0;
    bool completed_ = false;
};

} // namespace game
