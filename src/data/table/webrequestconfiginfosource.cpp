/*
 * Posts the prefix of a table and hands each member of the JSON object in the answer to a sink, as
 * key, row and dotted path.
 */
#include "data/table/webrequestconfiginfosource.h"

#include <nlohmann/json.hpp>

namespace Tavik {

Future<bool> WebRequestConfigInfoSource::read(const Ptr<GetConfigInfoParam>& param,
                                              const Ptr<IInfoSink>& sink) {
    if (!param)
        return futures::failure<bool>(
            runtime::makeError(ArgumentException("Get config info param missing (Parameter 'param')")));

    auto answer = _post(_endpoint, {{"type", param->dataPrefix}});
    return futures::tryMap(answer, [param, sink](const Ptr<const runtime::Json>& rows) {
        // A null answer counts as read too, with no call to the sink.
        if (!rows || rows->is_null()) return true;
        for (auto& [key, row] : rows->items()) sink->addRow(key, row, param->dataPrefix + "." + key);
        return true;
    });
}

}
