#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

namespace Veskar::Framework::Account {

/// The base of a view that keeps its values in an account, under keys made of several parts.
template <class T>
class BaseProgressData {
public:
    virtual ~BaseProgressData() = default;

    /// The parts, with nothing between them.
    virtual std::string BuildKey(std::initializer_list<std::string_view> parts) const {
        std::string key;
        for (const std::string_view part : parts) key += part;
        return key;
    }

protected:
    explicit BaseProgressData(T& account) : _account(account) {}

    T& _account;
};

}  // namespace Veskar::Framework::Account
