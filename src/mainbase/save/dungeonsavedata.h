#pragma once
// Keeps the result of a battle from its end until the main menu has paid it out. A change is stored by
// handing this object to the gateway's saveDungeonData.
#include "core/serializationwriter.h"
#include "mainbase/adventure/dungeonresult.h"
#include "mainbase/save/savedocument.h"

namespace Tavik {

class DungeonSaveData {
public:
    DungeonSaveData() = default;
    // Throws when the document has no result that can be read.
    explicit DungeonSaveData(const SaveDocument& document) : _result(document.read<DungeonResult>("result")) {
        if (!document.has("result")) throw SerializationException("Member 'result' was not found.");
    }
    void GetObjectData(SaveDocument& document) const {
        document.add("result", SerializationWriter::textOf(_result));
    }

    const Ptr<DungeonResult>& getResult() const { return _result; }  // may be none
    void setResult(Ptr<DungeonResult> newResult) { _result = std::move(newResult); }
    void clearResult() { _result = {}; }
    void copyFrom(const DungeonSaveData& newSaveData) { _result = newSaveData._result; }

private:
    Ptr<DungeonResult> _result;
};

}
