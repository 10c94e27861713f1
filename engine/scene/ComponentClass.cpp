/*
 * Keeps one offset table for each dynamic class of component, indexed by question number, so that
 * Cast needs the language's cast only the first time a class meets a question.
 */
#include "engine/scene/ComponentClass.h"

#include <typeinfo>
#include <unordered_map>

namespace Orvane::Detail {

ComponentClass& ComponentClass::Of(const Component& component) {
    static std::unordered_map<const std::type_info*, ComponentClass> classes;  // facts of the program, not of a world
    // The first request creates an empty table. References into an unordered_map survive later
    // insertions.
    return classes[&typeid(component)];
}

std::size_t ComponentClass::NextQuestion() {
    static std::size_t count = 0;
    return count++;
}

void ComponentClass::Remember(std::size_t question, const void* component, const void* answer) {
    if (question >= _offsets.size()) _offsets.resize(question + 1, k_notAsked);
    // A base 16 bytes past the Component part is stored as 16; one that lies before it gives a
    // negative offset.
    _offsets[question] = answer ? static_cast<std::int32_t>(static_cast<const std::byte*>(answer) -
                                                            static_cast<const std::byte*>(component))
                                : k_isNot;
}

}  // namespace Orvane::Detail
