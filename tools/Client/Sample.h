#pragma once

#include <string>
#include <vector>

namespace game {

// A kind of window to look at and to try, below "Samples" in the start panel. Each has a file of its own in
// samples/, which names it:
//
//     static const Sample sample("Message box", [] { MessageWindow::ShowOkMsg("The bag is full"); });
class Sample {
public:
    Sample(std::string name, void (*show)()) : name(std::move(name)), show_(show) { known().push_back(this); }

    static std::vector<const Sample*> all(); // by name
    // Over the scene, which gets the game's windows if it has none.
    void open() const;

    const std::string name;

private:
    static std::vector<const Sample*>& known();
    void (*const show_)();
};

} // namespace game
