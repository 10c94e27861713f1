#pragma once

#include <cstdint>
#include <string_view>

#include "engine/animation/Track.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Ref.h"

namespace Orvane {

class Component;
class SceneObject;
struct IMemberListener;
struct MemberView;
struct TypeInfo;

/// The property that a track means on one object, looked for once. When that is gone, writing does nothing.
class PropertyBinding {
public:
    /// Warns if there is no such property.
    PropertyBinding(SceneObject& animated, const Track& track);

    PoseValue Read() const;
    void Write(const PoseValue& value);

    /// Whether only the picture hangs on it.
    bool IsLooksOnly() const { return _isLooksOnly; }

private:
    enum class Kind : std::uint8_t { None, Position, Rotation, Scale, Active, Enabled, Member, MaterialMember };
    static constexpr int k_allAxes = -1;

    Kind Find(SceneObject& object, std::string_view property);
    Kind FindInMaterial(SceneObject& object, std::string_view member);
    Kind FindInComponent(SceneObject& object, std::string_view className, std::string_view member);

    bool TakeMember(const MemberView& member, const void* owner);

    void* MemberAddress() const;
    Vector3 ReadVector() const;
    void WriteVector(Vector4 numbers);

    Ref<SceneObject> _object;
    Ref<Component> _component;
    IMemberListener* _listener = nullptr;  // the component again
    const TypeInfo* _memberType = nullptr;
    std::ptrdiff_t _memberOffset = 0;  // from the component or its material
    Quaternion _rotation;              // as last written
    Vector3 _angles;                   // which it was made of: worked out from it, they may come out otherwise
    int _axis = k_allAxes;
    Kind _kind = Kind::None;
    bool _isLooksOnly = false;
};

}  // namespace Orvane
