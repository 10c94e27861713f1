#include "engine/animation/AnimatorGraph.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/base/Log.h"

namespace Orvane {

bool AnimatorGraph::Condition::HoldsFor(float value) const {
    if (Test == Test::Less) return value < Value;
    if (Test == Test::Greater) return value > Value;
    return (value == Value) == (Test == Test::Equal);
}

void AnimatorGraph::OnLoaded() {
    _nodes.clear();
    _channels.clear();
    _parameterIds.clear();
    _startValues.clear();

    for (const auto& [name, value] : Parameters) AddParameter(name, value);
    for (const AnimatorState& state : States) AddNode(state);
    for (Node& node : _nodes) node.Tracks.resize(_channels.size());
    for (const AnimatorTransition& transition : Transitions) AddExits(transition);
}

int AnimatorGraph::FindNode(AnimatorId state) const {
    const auto found = std::ranges::find(_nodes, state, &Node::Id);
    return found != _nodes.end() ? static_cast<int>(found - _nodes.begin()) : None;
}

int AnimatorGraph::AddParameter(std::string_view name, float startValue) {
    if (name.empty()) return None;
    if (const int known = FindParameter(name); known != None) return known;
    if (_parameterIds.size() == MostParameters) {
        Warn(Format("no room for the parameter \"{0}\"", name));
        return None;
    }

    _parameterIds.emplace_back(name);
    _startValues.push_back(startValue);
    return static_cast<int>(_parameterIds.size()) - 1;
}

void AnimatorGraph::AddNode(const AnimatorState& state) {
    Node& node = _nodes.emplace_back(Node{state.Name, &state, &state.GetMotion()});
    node.SpeedParameter = AddParameter(state.SpeedParameter, 1);
    node.WaitsForTime = !node.Plays->Events.empty();

    for (const Track& track : node.Plays->Tracks) {
        const auto isSameProperty = [&](const Track* other) {
            return other->Path == track.Path && other->Property == track.Property;
        };
        const size_t channel = std::ranges::find_if(_channels, isSameProperty) - _channels.begin();
        if (channel == _channels.size()) _channels.push_back(&track);
        if (!track.LooksOnly) _channels[channel] = &track;  // the promise counts only if all tracks give it

        node.Tracks.resize(_channels.size());
        node.Tracks[channel] = &track;
    }
}

void AnimatorGraph::AddExits(const AnimatorTransition& transition) {
    Exit exit{.To = RequireNode(transition.To), .ExitTime = transition.ExitTime, .Duration = transition.Duration};
    if (exit.To == None) return;
    if (transition.When.empty() && !exit.ExitTime) exit.ExitTime = 1;

    for (const std::string& text : transition.When) {
        const std::optional<Condition> condition = ReadCondition(text);
        if (!condition || condition->Parameter == None) return Warn(Format("\"{0}\" is no condition", text));
        exit.Conditions.push_back(*condition);
        exit.ParameterBits |= std::uint64_t{1} << condition->Parameter;
    }

    const auto addTo = [&](int from) {
        Node& node = _nodes[from];
        node.Exits.push_back(exit);
        node.Exits.back().NeedsTrigger = transition.From.empty() && from == exit.To;
        node.WaitsForTime |= exit.ExitTime.has_value();
    };
    for (int from = 0; transition.From.empty() && from < std::ssize(_nodes); ++from) addTo(from);
    for (const std::string& name : transition.From) {
        if (const int from = RequireNode(name); from != None) addTo(from);
    }
}

std::optional<AnimatorGraph::Condition> AnimatorGraph::ReadCondition(std::string_view text) {
    constexpr std::pair<std::string_view, Test> signs[] = {
        {"==", Test::Equal}, {"!=", Test::NotEqual}, {"<", Test::Less}, {">", Test::Greater}};
    for (const auto& [sign, test] : signs) {
        const size_t place = text.find(sign);
        if (place == std::string_view::npos) continue;

        const std::optional<float> value = ParseFloat(Trim(text.substr(place + sign.size())));
        if (!value) return std::nullopt;
        return Condition{AddParameter(Trim(text.substr(0, place)), 0), test, *value};
    }
    if (text.starts_with('!')) return Condition{AddParameter(text.substr(1), 0), Test::Equal};
    return Condition{AddParameter(text, 0), Test::NotEqual};
}

int AnimatorGraph::RequireNode(const std::string& name) const {
    const int node = FindNode(name);
    if (node != None) return node;

    std::vector<std::string_view> names;
    for (const AnimatorState& state : States) names.push_back(state.Name);
    Warn(Format("unknown state \"{0}\"{1}", name, DidYouMean(name, names)));
    return None;
}

void AnimatorGraph::Warn(const std::string& message) const {
    Log::Warning(Format("{0}: {1}", Path().empty() ? Name() : Path(), message));
}

}  // namespace Orvane
