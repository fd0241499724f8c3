#pragma once

#include <type_traits>
#include <utility>

namespace poker::popup {

// For windows and pages that are given nothing.
struct NoData {};

namespace detail {
template <class P>
struct DataOf {
    using Type = NoData;
};
template <class P>
    requires requires(P& popup) { popup.data; }
struct DataOf<P> {
    using Type = std::remove_cvref_t<decltype(std::declval<P&>().data)>;
};
} // namespace detail

// What a window is opened with: its member "data".
template <class P>
using PopupData = typename detail::DataOf<P>::Type;

} // namespace poker::popup
