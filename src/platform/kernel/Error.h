#pragma once

#include <exception>
#include <string>

#include "kernel/Any.h"

namespace poker {

// Every failure: thrown, or handed on as a value by a finished command or a rejected promise.
class Error : public Object, public std::exception {
public:
    explicit Error(Text message = "", int id = 0) : message_(std::move(message)), id_(id) {}
    Error(const Error& other) : Object(), std::exception(other), message_(other.message_), id_(other.id_) {}

    const Text& message() const noexcept { return message_; }
    int errorID() const noexcept { return id_; }
    const char* what() const noexcept override { return message_.c_str(); }

    // As log lines show it: the class, and what it carries.
    virtual std::string text() const;
    virtual Ref<Error> clone() const { return make<Error>(*this); }

private:
    Text message_;
    int id_;
};

// Declares a kind of error that can be thrown, caught by its class, and kept:
//     class CloseError : public ErrorKind<CloseError> { using ErrorKind::ErrorKind; };
template <class Self, class Base = Error>
class ErrorKind : public Base {
public:
    using Base::Base;
    Ref<Error> clone() const override { return make<Self>(static_cast<const Self&>(*this)); }
};

// A caller passed what the operation doesn't take.
class ArgumentError : public ErrorKind<ArgumentError> {
public:
    using ErrorKind::ErrorKind;
};

// Inside a catch block: whatever was thrown, as an error that can be kept.
Ref<Error> currentError();

} // namespace poker
