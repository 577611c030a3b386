#pragma once
// Long lists that stand in a row or column beside other things, which move on as the list grows. They need
// nothing of their own for that: every long list gives its box its length, and places its copies anew with
// each entry that comes or goes.
#include "ui/lists/window/gridlist.h"
#include "ui/lists/window/linelist.h"

namespace Tavik::UI {

class ViewInfiniteListLayoutGroupBinder : public ViewInfiniteListBinder {};
class ViewInfiniteGridListLayoutGroupBinder : public ViewInfiniteGridListBinder {};

}
