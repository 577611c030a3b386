#include "data/table/tablechecks.h"

namespace Tavik {

const List<TableCheck>& tableChecks() {
    static const List<TableCheck> checks = {};
    return checks;
}

}
