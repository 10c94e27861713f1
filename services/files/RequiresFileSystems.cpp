/*
 * Hands a pair of shared file systems to the carrier component of an object, replacing the pair it
 * held; the carrier then shares ownership of both, and without a carrier they are simply released.
 */
#include "services/files/RequiresFileSystems.h"

#include "engine/scene/SceneObject.h"

namespace Veskar::Core::FileManagement {

void RequiresFileSystems::SetRequiredFileSystems(SceneObject& sceneObject,
                                                 std::shared_ptr<IFileSystem> unencryptedFileSystem,
                                                 std::shared_ptr<IFileSystem> encryptedFileSystem) {
    auto* carrier = sceneObject.GetComponent<RequiresFileSystems>();
    if (!carrier) return;
    carrier->UnencryptedFileSystem = std::move(unencryptedFileSystem);
    carrier->EncryptedFileSystem = std::move(encryptedFileSystem);
}

}  // namespace Veskar::Core::FileManagement
