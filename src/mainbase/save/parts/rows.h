#pragma once
// Saved rows are values that are equal when their keys are. Who changes one stores the changed copy.
#include "reactive/collection.h"

namespace Tavik {

class SerializationInfo;
class SerializationWriter;

// The first row whose member `key` has that value; none when there is none.
template <class Rows, class Row, class Key>
const Row* findRow(const Rows& rows, Key Row::*key, const std::type_identity_t<Key>& wanted) {
    auto found = std::find_if(rows.begin(), rows.end(), [&](const Row& row) { return row.*key == wanted; });
    return found == rows.end() ? nullptr : &*found;
}
// A copy of that row; an empty one when there is none.
template <class Rows, class Row, class Key>
bool tryGetRow(const Rows& rows, Key Row::*key, const std::type_identity_t<Key>& wanted, Row& row) {
    const Row* found = findRow(rows, key, wanted);
    row = found ? *found : Row();
    return found;
}

// Replaces the row with the same key, or appends this one.
template <class Row> void storeRow(ReactiveCollection<Row>& rows, Row row) {
    int index = rows.indexOf(row);
    index < 0 ? rows.add(std::move(row)) : rows.set(index, std::move(row));
}

}
