#pragma once
// A list that holds one value or none, for those who follow lists: the selected button, a number that is
// summed up.
//
//   MutableSingleSeq<int> loginCount(0);
//   loginCount.setContent(1);  // tells that position 0 was updated
#include <optional>

#include "reactive/older/seq.h"

namespace ZephEngine::observable {

// The value for those who read it and listen.
template <class T> class SingleSeq : public Seq<T> {
public:
    // Throws when there is none.
    T content() const {
        if (!_content) throw Exception("value not set");
        return *_content;
    }
    std::optional<T> tryGetContent() const { return _content; }

    int size() const override { return _content ? 1 : 0; }
    // The value, whatever the position.
    T operator[](int) const override { return content(); }

protected:
    // Does nothing when the value is equal.
    void setContent(T value) {
        if (_content && DefaultEquals<T>()(value, *_content)) return;
        auto old = std::exchange(_content, value);
        // Not through tell: a walk over one value may go on to its end.
        if (old)
            this->announce({ChangeKind::Updated, 0, std::move(value), std::move(*old)});
        else
            this->announce({ChangeKind::Added, 0, std::move(value)});
    }
    void unSet() {
        if (auto old = std::exchange(_content, std::nullopt))
            this->announce({ChangeKind::Removed, 0, {}, std::move(*old)});
    }

private:
    std::optional<T> _content;
};

template <class T> class MutableSingleSeq final : public SingleSeq<T> {
public:
    MutableSingleSeq() = default;
    explicit MutableSingleSeq(T content) { setContent(std::move(content)); }

    using SingleSeq<T>::setContent, SingleSeq<T>::unSet;
};

}
