/*
 * Reads logging XML into a LoggerConfiguration, starting from the root's references: an appender
 * is built only when one names it. What cannot be used is reported through complain and left out,
 * and only text that does not parse ends the reading, with an empty configuration. A pugixml
 * lookup that finds nothing gives an empty node, so chained lookups need no checks between them.
 */
#include "framework/debug/XmlConfigurator.h"

#include <pugixml.hpp>

#include "engine/base/Text.h"

namespace Veskar::Core::Debug {
namespace {

using Complain = void (*)(std::string_view message);

// A missing element gives nothing silently, an unknown name gives nothing with a complaint; the
// caller picks the default. Case is ignored, so "warn" is read as Warn.
std::optional<Level> ReadLevel(pugi::xml_node element, Complain complain) {
    if (!element) return std::nullopt;
    const std::string_view name = element.attribute("value").value();
    for (int number = 0; number <= static_cast<int>(Level::Off); ++number) {
        if (EqualsIgnoringCase(name, NameOf(Level{number}))) return Level{number};
    }
    complain(Format("Logging configuration: unknown level \"{0}\"", name));
    return std::nullopt;
}

std::shared_ptr<Appender> MakeAppender(std::string_view type) {
    if (type == OrvaneLogAppender::TypeName) return std::make_shared<OrvaneLogAppender>();
    if (type == ConsoleAppender::TypeName) return std::make_shared<ConsoleAppender>();
    return nullptr;
}

std::shared_ptr<Appender> ReadAppender(pugi::xml_node top, const char* name, Complain complain) {
    const pugi::xml_node element = top.find_child_by_attribute("appender", "name", name);
    const char* type = element.attribute("type").value();
    const std::shared_ptr<Appender> appender = MakeAppender(type);
    if (!appender) {
        // A missing element has no type either and ends up here too, so the element itself tells
        // the two cases apart.
        complain(element ? Format("Logging configuration: unknown appender type \"{0}\"", type)
                         : Format("Logging configuration: no appender named \"{0}\"", name));
        return nullptr;
    }

    // Left unset without this attribute, in which case Render gives the bare message.
    if (const auto pattern = element.child("layout").child("conversionPattern").attribute("value")) {
        appender->LayoutPattern = pattern.value();
    }
    appender->Threshold = ReadLevel(element.child("threshold"), complain).value_or(Level::Verbose);
    return appender;
}

}  // namespace

LoggerConfiguration ReadXmlConfiguration(std::string_view xml, Complain complain) {
    pugi::xml_document document;
    if (const pugi::xml_parse_result parsed = document.load_buffer(xml.data(), xml.size()); !parsed) {
        complain(Format("Logging configuration: {0} at byte {1}", parsed.description(), parsed.offset));
        return {};
    }
    const pugi::xml_node top = document.document_element();

    OrderedMap<std::string, std::shared_ptr<Appender>> appenders;
    for (const pugi::xml_node reference : top.child("root").children("appender-ref")) {
        const char* name = reference.attribute("ref").value();
        // An appender referenced twice is kept once, so its lines are not written twice.
        if (const auto appender = ReadAppender(top, name, complain)) appenders.try_emplace(name, appender);
    }

    LoggerConfiguration configuration{appenders.Values()};
    // A root without a usable level lets Debug and above through, unlike the Off of an empty
    // configuration.
    configuration.RootLevel = ReadLevel(top.child("root").child("level"), complain).value_or(Level::Debug);
    for (const pugi::xml_node logger : top.children("logger")) {
        // Without a usable level the logger gets no entry and falls back to the nearest name above
        // it, or to the root.
        if (const std::optional<Level> level = ReadLevel(logger.child("level"), complain)) {
            configuration.Levels[logger.attribute("name").value()] = *level;
        }
    }
    return configuration;
}

}  // namespace Veskar::Core::Debug
