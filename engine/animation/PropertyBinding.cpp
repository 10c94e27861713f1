/*
 * Turns a track's path and property name into a place that is read and written as a PoseValue. The
 * constructor looks the name up once through Find and keeps the result as a kind with an axis, or
 * with a member's type and offset; Read and Write then branch on the kind without searching by
 * name again. Transform properties go through ReadVector and WriteVector, members through
 * ReadMember and WriteMember. A binding that found nothing stays at Kind::None, for which Read
 * gives an empty value and Write does nothing.
 */
#include "engine/animation/PropertyBinding.h"

#include <cmath>
#include <cstring>

#include "engine/base/Format.h"
#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "engine/reflect/Objects.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"
#include "engine/scene/IMemberListener.h"
#include "engine/scene/SceneObject.h"

namespace Orvane {
namespace {

bool IsOn(const PoseValue& value) {
    // A blended flag switches halfway: 0.4 is off, 0.5 is on.
    return value.Numbers.x >= 0.5f;
}

PoseValue Number(double number) {
    return {{static_cast<float>(number)}};
}

bool CanBeAnimated(const TypeInfo& type) {
    using enum TypeKind;
    if (type.Kind == Optional) return CanBeAnimated(type.Element());
    // Such a member is copied byte by byte to and from the four floats of Numbers, so a larger one
    // has to be refused here.
    if (type.Kind == Floats) return type.Size <= sizeof(Vector4);
    return type.Kind == Bool || type.Kind == Integer || type.Kind == Enum || type.Kind == Float ||
           type.Kind == Double || type.Kind == Colour || type.Kind == AssetLink || type.Kind == Text;
}

PoseValue ReadMember(const TypeInfo& type, const void* member) {
    PoseValue value;
    switch (type.Kind) {
        case TypeKind::Bool: return Number(*static_cast<const bool*>(member));
        case TypeKind::Integer:
        case TypeKind::Enum: return Number(static_cast<double>(type.IntegerAt(member)));
        case TypeKind::Double: return Number(*static_cast<const double*>(member));
        case TypeKind::Float:
        case TypeKind::Floats:
        case TypeKind::Colour: std::memcpy(&value.Numbers, member, type.Size); return value;
        case TypeKind::AssetLink: value.Link = static_cast<Asset*>(type.Get(member).As(typeid(Asset))); return value;
        case TypeKind::Optional:
            return type.Get(member).Address ? ReadMember(type.Element(), type.Get(member).Address) : value;
        // Text ends up here and reads as empty. Blend takes the text of its second value, so a
        // fade does not miss it.
        default: return value;
    }
}

void WriteMember(const TypeInfo& type, void* member, const PoseValue& value) {
    switch (type.Kind) {
        case TypeKind::Bool: *static_cast<bool*>(member) = IsOn(value); return;
        case TypeKind::Integer:
        case TypeKind::Enum: {
            // A key may name the enum member. Without a known name the number is rounded, so a
            // blended 2.6 becomes 3.
            const EnumMember* named = value.Text ? type.FindEnumMember(*value.Text) : nullptr;
            return type.SetIntegerAt(member, named ? named->Value : std::llround(value.Numbers.x));
        }
        case TypeKind::Double: *static_cast<double*>(member) = value.Numbers.x; return;
        case TypeKind::AssetLink: return type.Set(member, value.Link ? value.Link->Offer(*type.Target) : nullptr);
        case TypeKind::Text:
            // A value without text, such as one from ReadMember, leaves the string alone.
            if (value.Text) *static_cast<std::string*>(member) = *value.Text;
            return;
        case TypeKind::Optional:
            // An empty optional has no element to write into, so it must get one before the
            // address is asked for again.
            if (!type.Get(member).Address) type.Set(member, nullptr);
            return WriteMember(type.Element(), type.Get(member).Address, value);
        default: std::memcpy(member, &value.Numbers, type.Size);
    }
}

/// Each in -180..180, as keys name them.
Vector3 SignedAngles(Quaternion rotation) {
    const Vector3 angles = rotation.EulerAngles();
    return {std::remainder(angles.x, 360.f), std::remainder(angles.y, 360.f), std::remainder(angles.z, 360.f)};
}

}  // namespace

PropertyBinding::PropertyBinding(SceneObject& animated, const Track& track) : _isLooksOnly(track.LooksOnly) {
    SceneObject* object = track.Path.empty() ? &animated : animated.FindChild(track.Path);
    _object = object;
    if (object) _kind = Find(*object, track.Property);
    if (_kind != Kind::None) return;

    const std::string lacking = object ? track.Property : track.Path;
    Log::Warning(Format("\"{0}\" has no \"{1}\" to animate", (object ? *object : animated).Path(), lacking), &animated);
}

PropertyBinding::Kind PropertyBinding::Find(SceneObject& object, std::string_view property) {
    const size_t dot = property.find('.');
    const std::string_view head = property.substr(0, dot);
    const std::string_view rest = dot == std::string_view::npos ? "" : property.substr(dot + 1);

    if (property == "Active") return Kind::Active;
    if (head == "Material") return FindInMaterial(object, rest);
    if (head != "Position" && head != "Rotation" && head != "Scale") return FindInComponent(object, head, rest);

    if (!rest.empty() && rest != "x" && rest != "y" && rest != "z") return Kind::None;
    // The letters x, y and z become 0, 1 and 2, so "Scale.y" has axis 1.
    _axis = rest.empty() ? k_allAxes : rest.front() - 'x';
    return head == "Position" ? Kind::Position : head == "Rotation" ? Kind::Rotation : Kind::Scale;
}

PropertyBinding::Kind PropertyBinding::FindInMaterial(SceneObject& object, std::string_view member) {
    Renderer* renderer = object.GetComponent<Renderer>();
    if (!renderer) return Kind::None;

    _component = renderer;
    _isLooksOnly = true;
    Material& material = renderer->OwnMaterial();
    return TakeMember(FindMember(material, member), &material) ? Kind::MaterialMember : Kind::None;
}

PropertyBinding::Kind PropertyBinding::FindInComponent(SceneObject& object, std::string_view className,
                                                       std::string_view member) {
    for (const RegisteredType* type : Global<TypeRegistry>().FindAll(className, typeid(Component))) {
        for (Component* component : object.GetComponents<Component>()) {
            void* asNamed = AnyObject::Of(component).As(*type->Info->Id);
            if (!asNamed) continue;

            _component = component;
            // Comes before the lookup of members, so a member that is itself called Enabled is not
            // reached by that name.
            if (member == "Enabled") return Kind::Enabled;

            _listener = dynamic_cast<IMemberListener*>(component);
            _isLooksOnly |= dynamic_cast<Renderer*>(component) != nullptr;
            // The first component that matches decides; if it lacks the member, no other is tried.
            return TakeMember(FindMember(*type->Info, asNamed, member), component) ? Kind::Member : Kind::None;
        }
    }
    return Kind::None;
}

bool PropertyBinding::TakeMember(const MemberView& member, const void* owner) {
    if (!member || !CanBeAnimated(*member.Type)) return false;

    _memberType = member.Type;
    // A distance from the owner still holds when the renderer's material is exchanged for another,
    // where an address would not. The owner passed in has to be the object that MemberAddress
    // starts from: the component itself, not asNamed, or the material.
    _memberOffset = reinterpret_cast<std::intptr_t>(member.Address) - reinterpret_cast<std::intptr_t>(owner);
    return true;
}

void* PropertyBinding::MemberAddress() const {
    void* owner = _component.Get();
    // Whoever flashes the renderer may have taken its own material away since.
    if (_kind == Kind::MaterialMember) owner = &static_cast<Renderer&>(*_component).OwnMaterial();
    return reinterpret_cast<void*>(reinterpret_cast<std::intptr_t>(owner) + _memberOffset);
}

PoseValue PropertyBinding::Read() const {
    if (_kind == Kind::None || !_object) return {};
    if (_kind == Kind::Active) return Number(_object->IsActiveSelf());
    // Counts on the order of Kind: with None ruled out above, what is left up to Scale is
    // Position, Rotation and Scale.
    if (_kind <= Kind::Scale) {
        const Vector3 vector = ReadVector();
        return _axis == k_allAxes ? PoseValue{{vector.x, vector.y, vector.z}} : Number(vector[_axis]);
    }

    if (!_component) return {};
    return _kind == Kind::Enabled ? Number(_component->IsEnabled()) : ReadMember(*_memberType, MemberAddress());
}

void PropertyBinding::Write(const PoseValue& value) {
    if (_kind == Kind::None || !_object) return;
    if (_kind == Kind::Active) return _object->SetActive(IsOn(value));
    if (_kind <= Kind::Scale) return WriteVector(value.Numbers);

    if (!_component) return;
    if (_kind == Kind::Enabled) return _component->SetEnabled(IsOn(value));
    WriteMember(*_memberType, MemberAddress(), value);
    // The listener is a plain pointer to the component, so it may be used only after the check of
    // _component above. It stays null for a material's member.
    if (_listener) _listener->OnMemberWritten();
}

Vector3 PropertyBinding::ReadVector() const {
    const Transform& transform = _object->GetTransform();
    if (_kind == Kind::Position) return transform.LocalPosition();
    if (_kind == Kind::Scale) return transform.LocalScale();

    const Quaternion rotation = transform.LocalRotation();
    // One rotation can be told by several sets of angles, so as long as it is bit for bit what
    // this binding wrote, the angles it was made of are given back. Once something else has turned
    // the object, even another binding, they are worked out anew.
    return std::memcmp(&rotation, &_rotation, sizeof rotation) == 0 ? _angles : SignedAngles(rotation);
}

void PropertyBinding::WriteVector(Vector4 numbers) {
    Vector3 vector = numbers.XYZ();
    if (_axis != k_allAxes) {
        // A single axis takes the other two as they are now, which lets separate tracks drive x
        // and y.
        vector = ReadVector();
        vector[_axis] = numbers.x;
    }

    Transform& transform = _object->GetTransform();
    if (_kind == Kind::Position) return transform.SetLocalPosition(vector);
    if (_kind == Kind::Scale) return transform.SetLocalScale(vector);

    // Both are set together, so that ReadVector can tell whether these angles still belong to the
    // rotation.
    _angles = vector;
    _rotation = Quaternion::Euler(vector);
    transform.SetLocalRotation(_rotation);
}

}  // namespace Orvane
