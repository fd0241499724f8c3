#pragma once

#include "kernel/Error.h"

namespace poker::foundation {

// Carries an id and a value that its receiver inspects; the base of the errors that command sequences pass
// on.
class DataError : public ErrorKind<DataError> {
public:
    explicit DataError(int id = 0, Any data = {}, Text message = {})
        : ErrorKind(std::move(message), id), data_(std::move(data)) {}

    const Any& data() const noexcept { return data_; }
    std::string text() const override;

private:
    Any data_;
};

// A feature was asked for on a platform that lacks it.
class EnvironmentError : public ErrorKind<EnvironmentError, DataError> {
public:
    static constexpr const char* ONLY_APP_RUNTIME = "This is supported by the application runtime only";
    static constexpr const char* ONLY_ANDROID = "Support only for Android platform";

    explicit EnvironmentError(Text message = "", int id = 0, Any data = {})
        : ErrorKind(id, std::move(data), std::move(message)) {}
};

// The player gave up; receivers log a warning and show nothing.
class CancelError : public ErrorKind<CancelError> {
public:
    explicit CancelError(int id = 0, Text message = "") : ErrorKind(std::move(message), id) {}
};

// The application may not use a part of the device.
class PermissionError : public ErrorKind<PermissionError> {
public:
    using ErrorKind::ErrorKind;
};

class SingletonError : public ErrorKind<SingletonError> {
public:
    explicit SingletonError(Text message = "Cannot instantiate singleton class", int id = 0)
        : ErrorKind(std::move(message), id) {}
};

// A value that is no time.
class TimeError : public ErrorKind<TimeError> {
public:
    using ErrorKind::ErrorKind;
};

// A lookup by a value that no instance of the set has.
class EnumError : public ErrorKind<EnumError> {
public:
    static constexpr const char* NOT_FOUND = "Enum not found";
    using ErrorKind::ErrorKind;
};

// A window or player was closed before it gave a result.
class CloseError : public ErrorKind<CloseError> {
public:
    using ErrorKind::ErrorKind;
};

} // namespace poker::foundation
