#pragma once

#include <cstdint>
#include <string_view>

#include "engine/animation/Track.h"
#include "engine/base/Ref.h"

namespace Orvane {

class Component;
class SceneObject;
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
    enum class Kind : std::uint8_t { None, Position, Rotation, Scale, Active, Enabled, Member, MaterialFloat, MaterialColour };
    static constexpr int k_allAxes = -1;

    Kind Find(SceneObject& object, std::string_view property);
    Kind FindInMaterial(SceneObject& object, std::string_view name);
    Kind FindInComponent(SceneObject& object, std::string_view className, std::string_view member);

    Vector3 ReadVector() const;
    void WriteVector(Vector4 numbers);

    Ref<SceneObject> _object;
    Ref<Component> _component;
    const TypeInfo* _memberType = nullptr;
    void* _member = nullptr;
    std::string_view _materialProperty;  // within the track
    Vector3 _angles;                     // as last written: read back from a rotation they may come out otherwise
    int _axis = k_allAxes;
    Kind _kind = Kind::None;
    bool _isLooksOnly = false;
};

}  // namespace Orvane
