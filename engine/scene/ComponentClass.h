#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

#include "engine/scene/Component.h"

namespace Orvane::Detail {

/// Remembers for one class of components which classes and interfaces it is, and where they lie in it. The language's
/// own cast compares names; this asks it once for each question, and from then on a table.
class ComponentClass {
public:
    static ComponentClass& Of(const Component& component);

    template <class T>
    T* Cast(Component& component) {
        const std::size_t question = QuestionFor<T>();
        if (question >= _offsets.size() || _offsets[question] == k_notAsked) [[unlikely]]
            Remember(question, &component, dynamic_cast<T*>(&component));

        const std::int32_t offset = _offsets[question];
        return offset == k_isNot ? nullptr : reinterpret_cast<T*>(reinterpret_cast<std::byte*>(&component) + offset);
    }

private:
    static constexpr std::int32_t k_notAsked = INT32_MIN, k_isNot = INT32_MAX;

    template <class T>
    static std::size_t QuestionFor() {
        static const std::size_t question = NextQuestion();
        return question;
    }
    static std::size_t NextQuestion();
    void Remember(std::size_t question, const void* component, const void* answer);

    std::vector<std::int32_t> _offsets;
};

}  // namespace Orvane::Detail
