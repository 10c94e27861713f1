#pragma once

#include <memory>

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Veskar::Core::FileManagement {

struct IFileSystem;

/// Carries the application's pair of file systems to the other components of its object.
class RequiresFileSystems : public Component {
public:
    /// Does nothing for an object without this component.
    static void SetRequiredFileSystems(SceneObject& sceneObject, std::shared_ptr<IFileSystem> unencryptedFileSystem,
                                       std::shared_ptr<IFileSystem> encryptedFileSystem);

    std::shared_ptr<IFileSystem> UnencryptedFileSystem;
    std::shared_ptr<IFileSystem> EncryptedFileSystem;

    ORVANE_MEMBERS(RequiresFileSystems, (Component))
};

}  // namespace Veskar::Core::FileManagement
