#pragma once

#include "engine/base/Orvane.h"

namespace Veskar::Framework::Prerequisites {

class PrerequisitePackage;

/// A condition. One that data is to name lists its members and is registered: see `PrerequisiteTypes`.
struct IPrerequisite {
    virtual ~IPrerequisite() = default;

    virtual bool IsMet(const PrerequisitePackage* optionalParams = nullptr) = 0;
};

}  // namespace Veskar::Framework::Prerequisites
