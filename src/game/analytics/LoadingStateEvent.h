// An analytics event that reports a loading stage.
#pragma once
#include "game/analytics/AnalyticsEvent.h"

struct LoadingStateEvent : AnalyticsEvent {
    static constexpr const char* INITIALIZED = "initialized";
    static constexpr const char* LOADING_STARTED = "loadingStarted";
    static constexpr const char* SERVER_CONNECTION_STARTED = "serverConnectionStarted";
    static constexpr const char* ASSET_LOADING = "assetLoading";
    static constexpr const char* SCREEN_SHOWN = "screenShown";

    explicit LoadingStateEvent(const char* stage) : AnalyticsEvent("loading", {{"loadingStage", stage}}) { }
};
