#pragma once
// A row that resembles others says only how it differs. What they share is written once, under a name:
//
//   {"kin": "marsh", "mapId": "marsh", "waveInfos": [{"waveId": "bats", "enemy": "bat", "hp": 20}]},
//   {"stageId": "stage_7", "like": "marsh"},
//   {"stageId": "stage_8", "like": "marsh", "times": {"hp": 1.5}, "with": {"bat": "moth"}}
//
//   "kin"       names what others can be like; it is no row itself
//   "like"      one kin, or a list of them, of which the later ones have the say. In a list of records, one
//               that begins as another does ("waveId": "bats") changes that one, and the others are added.
//   "without"   leaves out the records that begin with one of these names
//   "with"      puts one text in place of another, wherever it stands
//   "times"     multiplies the numbers of these names, wherever they stand; also by what its kin say
//
// The records inside of a row can be "like" a kin too.
#include "basics/json.h"

namespace Tavik {

// The list with all that its rows take from their kin written into them. Throws FormatException, with
// `where`, for a kin that is unknown, named twice or like itself, and for a name after "without" or
// "times" that the row does not have.
runtime::Json writeOutKin(const runtime::Type& list, const runtime::Json& rows, const std::string& where);

}
