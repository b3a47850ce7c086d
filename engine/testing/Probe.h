/*
 * Records a component's callbacks for a test to compare. Each override passes its name to Note,
 * which appends it to the caller's list and then runs the action stored under that name, if there
 * is one. The list belongs to the caller and must outlive the probe.
 */
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/object/Object.h"

namespace Engine::Testing {

/// A component that writes each callback it gets into a list, as "name.callback", and can act inside one.
class Probe : public Component {
public:
    using Actions = std::map<std::string, std::function<void()>>;

    Probe() = default;
    explicit Probe(std::vector<std::string>& log, Actions actions = {}, int startOrder = 0)
        : _log(&log), _actions(std::move(actions)), _startOrder(startOrder) {}

    bool Receive(std::string_view method, std::string_view argument) override {
        // The argument is treated like a callback's name: "hi" sent to an object "Row" writes
        // "Row.hi" and can set off an action stored under "hi".
        if (method == "Say") Note(std::string(argument));
        return method == "Say";
    }

private:
    void Note(const std::string& callback) {
        if (_log) _log->push_back(GetObject().Name() + '.' + callback);
        // Taken out of the map before it runs, so it acts once, even if it brings about the same
        // callback again.
        if (auto once = _actions.extract(callback)) once.mapped()();
    }

    void Wake() override { Note("wake"); }
    void Enabled() override { Note("on"); }
    void Disabled() override { Note("off"); }
    void Start() override { Note("start"); }
    void Update() override { Note("update"); }
    void EndOfFrame() override { Note("end"); }
    void Destroyed() override { Note("destroyed"); }
    int StartOrder() const override { return _startOrder; }

    // Stays null in a default-constructed probe, which writes nothing but still takes its place
    // among the components.
    std::vector<std::string>* _log = nullptr;
    Actions _actions;
    int _startOrder = 0;
};

}  // namespace Engine::Testing
