#pragma once

// Dictionaries by text for the things that designers most often name.

#include "engine/base/Ref.h"
#include "framework/datacontainers/SerialisableDictionary.h"
#include "framework/datacontainers/SerializableDictionary.h"

namespace Orvane {
class AnimationClip;
class SceneObject;
class Sprite;
class Transform;
}  // namespace Orvane

namespace Veskar::Framework::DataContainers {

using SerialisableDictionaryStringSceneObject = SerialisableDictionary<std::string, Ref<SceneObject>>;
using SerialisableDictionaryStringSprite = SerialisableDictionary<std::string, Sprite*>;
using SerialisableDictionaryStringString = SerialisableDictionary<std::string, std::string>;
/// The sprite is the engine's only picture asset.
using SerialisableDictionaryStringTexture2D = SerialisableDictionaryStringSprite;
using StringAnimationClipDictionary = SerialisableDictionary<std::string, AnimationClip*>;

}  // namespace Veskar::Framework::DataContainers

namespace Veskar::Framework::Utils {

/// Named attachment points.
using AttachmentDictionary = SerializableDictionary<std::string, Ref<Transform>>;

}  // namespace Veskar::Framework::Utils
