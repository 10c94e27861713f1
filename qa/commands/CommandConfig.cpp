/*
 * Says which members a command message must have, and fills a command's record from its config,
 * turning a failed fill into an exception that names the member.
 */
#include "qa/commands/CommandConfig.h"

#include "engine/json/Json.h"

namespace Veskar::RemoteCommandService {

void CommandConfig::Describe(RulesOf<CommandConfig>& rules) {
    rules.Member(&CommandConfig::Name).Required();
    rules.Member(&CommandConfig::Config).RequiredOrNull();
}

void ReadConfig(const JsonValue& config, const TypeInfo& type, void* record) {
    if (!PopulateFromJson(config.ToJson(), type, record)) throw ArgumentError("Config", "The command needs one.");
}

}  // namespace Veskar::RemoteCommandService
