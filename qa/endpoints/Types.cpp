#include "qa/endpoints/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "qa/endpoints/EndpointControllers.h"

namespace Veskar::GameManager::Debug {

void RegisterTypes(TypeRegistry& types) {
    types.Add<EndpointTestController>().Needs({"ExerciseDropdown", "TotalRequestsToSendInput", "RequestIntervalInput",
                                               "ConcurrentRequests", "LongRunningTaskTimeout", "StartButton",
                                               "StopButton", "RequestsSentText", "RequestsDebugText", "ExceptionText",
                                               "CopyButton"});
    types.Add<SimpleEndpointController>().Needs({"ExerciseDropdown", "RequestButton"});
}

}  // namespace Veskar::GameManager::Debug
