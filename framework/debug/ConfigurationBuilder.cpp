/*
 * Collects appenders, root settings and levels for single loggers, which BuildXml then writes as
 * one document in the shape ReadXmlConfiguration reads. The setters return the builder so that
 * calls can be chained, and an appender should be added before it is attached. One that is never
 * attached gets no lines, because the reader starts from the root's references. Nothing takes
 * effect until the text reaches DebugManager::Initialise.
 */
#include "framework/debug/ConfigurationBuilder.h"

#include <sstream>

#include <pugixml.hpp>

#include "engine/reflect/TypeInfo.h"
#include "framework/debug/Appenders.h"
#include "framework/debug/DebugManager.h"

namespace Veskar::Core::Debug::Logging {
namespace {

// Returns the new child so that calls can be nested. The value is passed with its length because a
// string_view need not end in a zero byte.
pugi::xml_node AddElement(pugi::xml_node parent, const char* name, const char* attribute, std::string_view value) {
    pugi::xml_node element = parent.append_child(name);
    element.append_attribute(attribute).set_value(value.data(), value.size());
    return element;
}

ConfigurationBuilder InfoAndAboveTo(const std::string& name, const AppenderDefinition& definition) {
    // The chain ends in a reference to a temporary, and returning by value copies the builder
    // before that temporary is gone.
    return ConfigurationBuilder()
        .AddAppender(name, definition)
        .SetRootLogLevel(LogLevel::Info)
        .AttachAppenderToRoot(name);
}

}  // namespace

// The two enums number their levels differently, so a cast would not do: LogLevel::Warn is 2,
// which in Level is Info.
std::string_view ToLevelString(LogLevel level) {
    switch (level) {
        case LogLevel::Verbose: return NameOf(Level::Verbose);
        case LogLevel::Warn: return NameOf(Level::Warn);
        case LogLevel::Error: return NameOf(Level::Error);
        case LogLevel::Fatal: return NameOf(Level::Fatal);
        case LogLevel::Off: return NameOf(Level::Off);
        default: return NameOf(Level::Info);
    }
}

// Without a pattern the appender would print bare messages, with no date, level or logger.
ConsoleAppenderDefinition::ConsoleAppenderDefinition() : AppenderDefinition(ConsoleAppender::TypeName) {
    SetLayoutPattern();
}

OrvaneAppenderDefinition::OrvaneAppenderDefinition() : AppenderDefinition(OrvaneLogAppender::TypeName) {}

ConfigurationBuilder& ConfigurationBuilder::AddAppender(const std::string& appenderRef, AppenderDefinition definition) {
    // The check only complains; a second definition under the same name then replaces the first.
    DebugManager::AssertProvider().IsFalse(_appenders.contains(appenderRef), "Appender added twice: " + appenderRef);
    _appenders.insert_or_assign(appenderRef, std::move(definition));
    return *this;
}

ConfigurationBuilder& ConfigurationBuilder::AttachAppenderToRoot(const std::string& appenderRef) {
    // The name is kept even after a complaint. If it is still not added when the XML is read, the
    // reader reports it and carries on without it.
    DebugManager::AssertProvider().IsTrue(_appenders.contains(appenderRef), "Appender not added: " + appenderRef);
    _rootAppenderRefs.push_back(appenderRef);
    return *this;
}

ConfigurationBuilder& ConfigurationBuilder::SetRootLogLevel(LogLevel level) {
    _rootLogLevel = level;
    return *this;
}

ConfigurationBuilder& ConfigurationBuilder::SetLogLevelForType(const std::type_info& type, LogLevel level) {
    // DebugManager::GetDebug names loggers with DottedName too, which is what makes this level
    // find its logger. Setting a type twice keeps the later level.
    _customLoggers[DottedName(type)] = level;
    return *this;
}

std::string ConfigurationBuilder::BuildXml() const {
    pugi::xml_document document;
    pugi::xml_node declaration = document.append_child(pugi::node_declaration);
    declaration.append_attribute("version") = "1.0";
    declaration.append_attribute("encoding") = "UTF-8";
    pugi::xml_node top = document.append_child("logging");

    for (const auto& [name, definition] : _appenders) {
        pugi::xml_node appender = AddElement(top, "appender", "type", definition.Type());
        appender.append_attribute("name") = name.c_str();
        // Read back, this appender has no layout and a threshold of Verbose, so it gets bare
        // messages and leaves the filtering to the loggers' levels.
        if (definition.Type() == OrvaneLogAppender::TypeName) continue;
        if (definition._layoutPattern) {
            const pugi::xml_node layout = AddElement(appender, "layout", "type", "PatternLayout");
            AddElement(layout, "conversionPattern", "value", *definition._layoutPattern);
        }
        if (definition._logThreshold)
            AddElement(appender, "threshold", "value", ToLevelString(*definition._logThreshold));
    }

    const pugi::xml_node root = top.append_child("root");
    AddElement(root, "level", "value", ToLevelString(_rootLogLevel));
    for (const std::string& name : _rootAppenderRefs) AddElement(root, "appender-ref", "ref", name);

    for (const auto& [name, level] : _customLoggers) {
        // The inner call makes the logger element, the outer one puts its level inside.
        AddElement(AddElement(top, "logger", "name", name), "level", "value", ToLevelString(level));
    }

    std::ostringstream text;
    document.save(text, "  ");
    return text.str();
}

ConfigurationBuilder DefaultConfigurations::GetDevelopmentDefault() {
    return InfoAndAboveTo("OrvaneAppender", OrvaneAppenderDefinition());
}

ConfigurationBuilder DefaultConfigurations::GetTestDefault() {
    return InfoAndAboveTo("ConsoleAppender", ConsoleAppenderDefinition());
}

}  // namespace Veskar::Core::Debug::Logging
