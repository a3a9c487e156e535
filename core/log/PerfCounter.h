#pragma once

#include <chrono>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/containers/Dictionary.h"

namespace game {

class IPerfStrategy;

// Measures where the time of repeated work goes. The work opens named sections, which nest:
//
//     const auto section = pf.Enter("monsters");
//
// A counter measures while its strategy says so; one without a strategy does nothing. It belongs to the
// thread that does the work.
class PerfCounter {
public:
    // What one section took. Times are whole milliseconds.
    class Section {
    public:
        Section(std::string_view name, Section* parent) : name_(name), parent_(parent) {}

        // The section of that name directly inside this one, made when missing.
        Section& GetChild(std::string_view name);
        void Enter();
        void Leave();
        // For everything inside it too.
        void ClearResult();

        int64_t GetTotal() const { return static_cast<int64_t>(accumed_.count()); }
        // Without the time of the sections inside it.
        int64_t GetSelf() const;
        int32_t GetCount() const { return count_; }
        float GetAvg() const;
        // The names from the root on: "root/monsters".
        std::string GetFullname() const;
        // In the order in which they were first entered.
        const Dictionary<std::string, std::unique_ptr<Section>>& GetChilds() const { return childs_; }

        // CSV with a line for this section and each one inside it.
        std::string BuildResult() const;

    private:
        void appendResult(std::string& csv) const;

        std::string name_;
        Section* parent_;
        Dictionary<std::string, std::unique_ptr<Section>> childs_;
        int32_t count_ = 0;
        std::chrono::duration<double, std::milli> accumed_{};
        std::chrono::steady_clock::time_point entered_;
    };

    // Leaves its section when it goes out of scope.
    class [[nodiscard]] SectionEnterDesc {
    public:
        // Without a counter it does nothing.
        SectionEnterDesc(PerfCounter* pf, std::string_view name) : pf_(pf) {
            if (pf_) pf_->DoEnter(name);
        }
        SectionEnterDesc(const SectionEnterDesc&) = delete;
        SectionEnterDesc& operator=(const SectionEnterDesc&) = delete;
        ~SectionEnterDesc() { Dispose(); }

        // Leaves the section now. Once more does nothing.
        void Dispose() {
            if (pf_) pf_->DoLeave();
            pf_ = nullptr;
        }

    private:
        PerfCounter* pf_;
    };

    // For work that nobody measures.
    static PerfCounter Null;

    PerfCounter() = default;
    PerfCounter(const PerfCounter&) = delete;
    PerfCounter& operator=(const PerfCounter&) = delete;

    // Starts from zero. None turns the counter off.
    void SetStrategy(std::shared_ptr<IPerfStrategy> strategy);
    bool IsActive() const;

    SectionEnterDesc Enter(std::string_view name) { return {IsActive() ? this : nullptr, name}; }

    // Ends a period, such as a frame: call it when no section is open.
    void Update();

    std::string BuildResult() const { return root_.BuildResult(); }

private:
    void DoEnter(std::string_view name);
    void DoLeave();

    Section root_{"root", nullptr};
    std::vector<Section*> stack_; // the open sections
    std::shared_ptr<IPerfStrategy> strategy_;
};

// Decides when a counter measures and what happens after each period.
class IPerfStrategy {
public:
    virtual ~IPerfStrategy() = default;
    virtual bool IsActive() const = 0;
    virtual void OnUpdate(PerfCounter::Section& root) = 0;
};

inline bool PerfCounter::IsActive() const {
    return strategy_ && strategy_->IsActive();
}

} // namespace game
