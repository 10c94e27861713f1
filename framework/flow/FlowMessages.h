#pragma once

#include "engine/base/Ref.h"
#include "framework/flow/IFlowInput.h"
#include "framework/flow/IFlowMessage.h"

namespace Veskar::Framework::Flow {

/// A named event that code announces.
class StringFlowMessage : public IFlowMessage {
public:
    explicit StringFlowMessage(std::string message) : _message(std::move(message)) {}

    const std::string& Message() const { return _message; }
    std::string AsString() const override { return _message; }

private:
    std::string _message;
};

/// What a button or toggle sends. It keeps the input's name, since the input may go while the message waits.
class InputFlowMessage : public IFlowMessage {
public:
    explicit InputFlowMessage(IFlowInput* input)
        : _input(RefToInterface(input)), _name(input ? input->Name() : ""), _text(input ? input->AsString() : "") {}

    /// Null once it is gone.
    IFlowInput* Input() const { return _input.Get(); }
    const std::string& Name() const { return _name; }
    std::string AsString() const override { return _text; }

private:
    Ref<IFlowInput> _input;
    std::string _name;
    std::string _text;
};

}  // namespace Veskar::Framework::Flow
