#pragma once

#include "runtime/core/List.h"
#include "runtime/display/Stage.h"
#include "runtime/net/UrlLoader.h"

/// What the web view is to show, and where.
class WebviewSessionVO : public Object {
public:
    WebviewSessionVO(const Ref<Stage>& stage, const UrlRequest& urlRequest,
        const Ref<Dict>& urlVariables = {}, const std::optional<UrlRequest>& fallbachUrlRequest = {})
        : stage(stage)
        , urlRequest(urlRequest)
        , urlVariables(urlVariables)
        , fallbachUrlRequest(fallbachUrlRequest)
    {
    }

    const Ref<Stage> stage;
    const UrlRequest urlRequest;
    const Ref<Dict> urlVariables; // for the address's query; may be none
    const std::optional<UrlRequest> fallbachUrlRequest;
};
