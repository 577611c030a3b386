#pragma once
// Table rows from a server that answers with one JSON object: a row for each key.
#include <functional>

#include "basics/json.h"
#include "data/table/sources/configinfosource.h"

namespace Tavik {

// Posts a JSON body to an endpoint of the public server and gives its answer, null when it was empty.
using PostJson =
    std::function<Future<Ptr<const runtime::Json>>(const std::string& endpoint, const runtime::Json& body)>;

class WebRequestConfigInfoSource : public IConfigInfoSource {
public:
    WebRequestConfigInfoSource(std::string endpoint, PostJson post)
        : _endpoint(std::move(endpoint)), _post(std::move(post)) {}

    Future<ConfigInfoRows> getConfigInfo(const runtime::Type& rowType,
                                         const Ptr<GetConfigInfoParam>& param) override;

private:
    std::string _endpoint;
    PostJson _post;
};

}
