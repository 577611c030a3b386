/*
 * Holds the list of table checks; a new check must be added here to run.
 */
#include "data/table/tablechecks.h"

#include "data/battle/battlechecks.h"

namespace Tavik {

const List<TableCheck>& tableChecks() {
    static const List<TableCheck> checks = {
        checkBattleTables,
    };
    return checks;
}

}
