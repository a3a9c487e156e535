/*
 * Keeps a tree of named sections that add up their entries and times, and a stack of those that
 * are open. A name is looked up below the innermost open section, so the same name under two
 * parents is measured separately. Update() hands the tree to the strategy, which decides whether
 * the results are cleared.
 */
#include "core/log/PerfCounter.h"

#include "core/log/Logger.h"

namespace game {

PerfCounter PerfCounter::Null;

PerfCounter::Section& PerfCounter::Section::GetChild(std::string_view name) {
    if (const auto* child = childs_.find(name)) return **child;
    // Held by pointer, so that the stack and the children's parent pointers stay valid while the
    // dictionary grows.
    return *childs_.add(std::string(name), std::make_unique<Section>(name, this));
}

void PerfCounter::Section::Enter() {
    ++count_;
    entered_ = std::chrono::steady_clock::now();
}

void PerfCounter::Section::Leave() {
    accumed_ += std::chrono::steady_clock::now() - entered_;
}

void PerfCounter::Section::ClearResult() {
    count_ = 0;
    accumed_ = {};
    // The sections themselves stay, with zeros, and are used again in the next period.
    for (const auto& [name, child] : childs_) child->ClearResult();
}

int64_t PerfCounter::Section::GetSelf() const {
    // Totals are cut to whole milliseconds before subtracting: 5.9 with two children of 2.9 gives
    // 5 - 2 - 2 = 1.
    int64_t self = GetTotal();
    for (const auto& [name, child] : childs_) self -= child->GetTotal();
    return self;
}

float PerfCounter::Section::GetAvg() const {
    // Divides the uncut time, so 5 ms over 2 entries gives 2.5.
    return count_ == 0 ? 0 : static_cast<float>(accumed_.count() / count_);
}

std::string PerfCounter::Section::GetFullname() const {
    return parent_ ? parent_->GetFullname() + '/' + name_ : name_;
}

std::string PerfCounter::Section::BuildResult() const {
    std::string csv = "name,Fullname,Total,Self,Count,Avg\n";
    appendResult(csv);
    return csv;
}

void PerfCounter::Section::appendResult(std::string& csv) const {
    csv += format("{0},{1},{2},{3},{4},{5:0.######}\n", name_, GetFullname(), GetTotal(), GetSelf(),
                  GetCount(), GetAvg());
    for (const auto& [name, child] : childs_) child->appendResult(csv);
}

void PerfCounter::SetStrategy(std::shared_ptr<IPerfStrategy> strategy) {
    strategy_ = std::move(strategy);
    stack_.clear();
    root_.ClearResult();
}

void PerfCounter::Update() {
    if (!IsActive()) return;
    if (!stack_.empty()) {
        Logger::Warning(format("[PerfCounter] stack is not empty {0}", stack_.size()));
        stack_.clear();
    }
    // Held, since it may install another one meanwhile.
    const std::shared_ptr<IPerfStrategy> strategy = strategy_;
    strategy->OnUpdate(root_);
}

void PerfCounter::DoEnter(std::string_view name) {
    Section& parent = stack_.empty() ? root_ : *stack_.back();
    stack_.push_back(&parent.GetChild(name));
    stack_.back()->Enter();
}

void PerfCounter::DoLeave() {
    // Can happen when SetStrategy() or Update() emptied the stack while a section was still open.
    if (stack_.empty()) {
        Logger::Log("Stack is empty");
        return;
    }
    stack_.back()->Leave();
    stack_.pop_back();
}

} // namespace game
