#pragma once

#include "kernel/Event.h"

namespace poker::game {
class PokerGameModel;
struct Screenshot;
} // namespace poker::game
namespace poker::session {
struct StartupFailure;
}

namespace poker::foundation {

struct ApplicationStart {
    bool afterLogoutInitialize = false;
};
// What covers the game while there is no connection.
struct NetworkTrouble {
    Text localeTag;
    bool showLoading = false;
};
struct LanguageChange {
    Text localeCode;
};

// Start-up, network state, lobby and game creation, language, screenshots.
class ApplicationEvent : public DataEvent {
public:
    using DataEvent::DataEvent;

    static constexpr EventName<ApplicationEvent, ApplicationStart> INIT_APPLICATION{"init_application"};
    static constexpr EventName<ApplicationEvent> INIT_APPLICATION_COMPLETE{"init_application_complete"};
    static constexpr EventName<ApplicationEvent, session::StartupFailure> INIT_APPLICATION_ERROR{
        "init_application_error"};
    static constexpr EventName<ApplicationEvent> INIT_APPLICATION_TRY_AGAIN{"init_application_try_again"};
    static constexpr EventName<ApplicationEvent, double> LOAD_PROGRESS{"load_progress"};
    static constexpr EventName<ApplicationEvent> CHECK_NETWORK_IS_CONNECTED{"check_network_is_connected"};
    static constexpr EventName<ApplicationEvent> CHECK_NETWORK_NOT_CONNECTED{"check_network_not_connected"};
    static constexpr EventName<ApplicationEvent, std::vector<std::string>> SHOW_SOCIAL_AUTH_PANEL{
        "show_social_auth_panel"};
    static constexpr EventName<ApplicationEvent, Text> ON_USER_SOCIAL_CHANGE{"on_user_social_change"};
    static constexpr EventName<ApplicationEvent> SOCIAL_COMPLETE_AUTH{"social_complete_auth"};
    static constexpr EventName<ApplicationEvent> SOCIAL_ERROR_AUTH{"social_error_auth"};
    static constexpr EventName<ApplicationEvent> SOCIAL_CANCEL_AUTH{"social_cancel_auth"};
    static constexpr EventName<ApplicationEvent> CREATE_LOBBY{"create_lobby"};
    static constexpr EventName<ApplicationEvent, Ref<game::PokerGameModel>> CREATE_GAME{"create_game"};
    static constexpr EventName<ApplicationEvent, Ref<game::PokerGameModel>> CREATE_WEBCAM_POKER_GAME{
        "create_webcam_poker_game"};
    static constexpr EventName<ApplicationEvent> CHANGE_WEBCAM_POKER_GAME{"change_webcam_poker_game"};
    static constexpr EventName<ApplicationEvent> CREATE_PRELOADER{"init_application_preloader"};
    static constexpr EventName<ApplicationEvent> INIT_MAIN_VIEW_CONTAINER_COMPLETE{
        "init_main_view_container_complete"};
    static constexpr EventName<ApplicationEvent> INIT_POPUP_VIEW_CONTAINER_COMPLETE{
        "init_view_container_complete"};
    static constexpr EventName<ApplicationEvent> NETWORK_NOT_CONNECTED{"network_state_not_connected"};
    static constexpr EventName<ApplicationEvent> NETWORK_CONNECTED{"network_state_connected"};
    static constexpr EventName<ApplicationEvent> RECONNECT_COMPLETE{"reconnect_complete"};
    static constexpr EventName<ApplicationEvent> TRY_TO_RECONNECT_AGAIN{"try_to_reconnect_again"};
    static constexpr EventName<ApplicationEvent, NetworkTrouble> SHOW_NETWORK_ERROR_VIEW{
        "show_network_error_view"};
    static constexpr EventName<ApplicationEvent> HIDE_NETWORK_ERROR_VIEW{"hide_network_error_view"};
    static constexpr EventName<ApplicationEvent> LEAVE_GAME{"leave_game"};
    static constexpr EventName<ApplicationEvent, LanguageChange> CHANGE_LANGUAGE{"change_language"};
    static constexpr EventName<ApplicationEvent> ON_LANGUAGE_CHANGED{"on_language_changed"};
    static constexpr EventName<ApplicationEvent, game::Screenshot> TAKE_SCREENSHOT{"take_screenshot"};
};

} // namespace poker::foundation
