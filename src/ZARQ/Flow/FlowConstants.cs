using System.Collections.Generic;

namespace ZARQ.Flow;

/// <summary>The names of actions, screens and parameters in the flow description.</summary>
public static class FlowConstants
{
    /// <summary>Screens during which a reward is being given.</summary>
    public static readonly List<string> PAYOFF_SCENES = [FlowScenes.TREAT_REWARD];

    public static class FlowActions
    {
        public const string CLOSE = "CLOSE";
        public const string CLOSE_ALL = "CLOSE_ALL";
        public const string GO_TO_SETTINGS = "GO_TO_SETTINGS";
        public const string GO_TO_PAUSE_MENU = "GO_TO_PAUSE_MENU";
        public const string GO_TO_MOTO_RACE_PAUSE_MENU = "GO_TO_MOTO_RACE_PAUSE_MENU";
        public const string GO_TO_GAME_SCENE = "GO_TO_GAME_SCENE";
        public const string RELOAD_GAME_SCENE = "RELOAD_GAME_SCENE";
        public const string GO_TO_WORLD_MAP = "GO_TO_WORLD_MAP";
        public const string GO_TO_TREAT_REWARD = "GO_TO_TREAT_REWARD";
        public const string GO_TO_DEBUG_MENU_SCENE = "GO_TO_DEBUG_MENU_SCENE";
        public const string GO_TO_DOWNLOAD_PROGRESS = "GO_TO_DOWNLOAD_PROGRESS";
        public const string GO_TO_CHARACTER_TRAY = "GO_TO_CHARACTER_TRAY";
        public const string GO_TO_COLLECTION_SCREEN = "GO_TO_COLLECTION_SCREEN";
        public const string GO_TO_VIDEO_PLAYER_POPUP = "GO_TO_VIDEO_PLAYER_POPUP";
        public const string GO_TO_CONTENT_RELEASE_UPSELL_POPUP = "GO_TO_CONTENT_RELEASE_UPSELL_POPUP";
        public const string GO_TO_SEASONAL_TUTORIAL_HALLOWEEN = "GO_TO_SEASONAL_TUTORIAL_HALLOWEEN";
        public const string GO_TO_SEASONAL_TUTORIAL_WINTERFEST = "GO_TO_SEASONAL_TUTORIAL_WINTERFEST";
        public const string GO_TO_MISSION_BRIEFING = "GO_TO_MISSION_BRIEFING";
        public const string GO_TO_TOWER_ELEVATOR = "GO_TO_TOWER_ELEVATOR";
        public const string GO_TO_READY_CHECK_TUTORIAL = "GO_TO_READY_CHECK_TUTORIAL";
        public const string GO_TO_MINIGAME_PAYOFF = "GO_TO_MINIGAME_PAYOFF";
        public const string RELOAD = "RELOAD";
    }

    public static class FlowScenes
    {
        public const string AGE_GATE = "AGE_GATE";
        public const string SETTINGS = "SETTINGS";
        public const string LANDING_PAGE = "LANDING_PAGE";
        public const string LEGAL_PROMPT = "LEGAL_PROMPT";
        public const string SANDBOX = "GAME_SCENE";
        public const string WORLD_MAP = "WORLD_MAP";
        public const string CHARACTER_TRAY = "CHARACTER_TRAY";
        public const string SANDBOX_PAUSE_MENU = "SANDBOX_PAUSE_MENU";
        public const string MOTO_RACE_PAUSE_MENU = "MOTO_RACE_PAUSE_MENU";
        public const string TREAT_REWARD = "TREAT_REWARD";
        public const string MISSION_BRIEFING = "MISSION_BRIEFING";
        public const string READY_CHECK_YOLF_TUTORIAL = "READY_CHECK_YOLF_TUTORIAL";
        public const string READY_CHECK_GRIQ_TUTORIAL = "READY_CHECK_GRIQ_TUTORIAL";
        public const string READY_CHECK_DUVK_TUTORIAL = "READY_CHECK_DUVK_TUTORIAL";
        public const string READY_CHECK_QELT_TUTORIAL = "READY_CHECK_QELT_TUTORIAL";
        public const string TOWER_ELEVATOR = "TOWER_ELEVATOR";
        public const string SETTINGS_MINIGAME = "SETTINGS_MINIGAME";
        public const string SEASONAL_TUTORIAL_HALLOWEEN = "SEASONAL_TUTORIAL_HALLOWEEN";
        public const string SEASONAL_TUTORIAL_WINTERFEST = "SEASONAL_TUTORIAL_WINTERFEST";
        public const string VIDEO_PLAYER_POPUP = "VIDEO_PLAYER_POPUP";
        public const string CONTENT_RELEASE_UPSELL_POPUP = "CONTENT_RELEASE_UPSELL_POPUP";
        public const string DEBUG_MENU_SCENE = "DEBUG_MENU_SCENE";
        public const string COLLECTION_SCREEN = "COLLECTION_SCREEN";
    }

    public static class FlowParameters
    {
        /// <summary>The screen comes before the town, as the game has just been started.</summary>
        public const string IS_APP_LAUNCH = "IsAppLaunch";
        public const string HERO_MISSION_DATA_PARAMETER_NAME = "HERO_MISSION_DATA";
        public const string HERO_MISSION_NAME = "HERO_MISSION_NAME";
        public const string CHARACTER_SELECTED = "CHARACTER_SELECTED";
        public const string CHARACTER = "CHARACTER";
        public const string MISSION_TOWER_ELEVATOR_SKIP = "MISSION_TOWER_ELEVATOR_SKIP";
        public const string FROM_TRAY = "FROM_TRAY";
        public const string GOING_TO_SETTINGS = "GOING_TO_SETTINGS";
        public const string IS_SEASONAL_SUPER_TREAT = "IS_SEASONAL_SUPER_TREAT";
        public const string TR_TREAT_VISUAL = "TR_TREAT_VISUAL";
        public const string TREAT_REWARD_ACTIVITY_BEHAVIOUR = "TREAT_REWARD_ACTIVITY_BEHAVIOUR";
        public const string VIDEO_RESOURCE_TO_PLAY = "VIDEO_RESOURCE_TO_PLAY";
        public const string VIDEO_SHOW_SKIP = "VIDEO_SHOW_SKIP";
        public const string VIDEO_VO_NAME = "VIDEO_VO_NAME";
        public const string VIDEO_SFX_NAME = "VIDEO_SFX_NAME";
        public const string HIDE_LOADING_SCREEN = "HideLoadingScreen";
        public const string ON_CLOSE_EVENT = "ON_CLOSE_EVENT";
        public const string VIDEO_STOP_BACKGROUND_MUSIC = "VIDEO_STOP_BACKGROUND_MUSIC";
        public const string WORLD_MAP_CURRENT_LOCATION = "WORLD_MAP_CURRENT_WORLD_TYPE";
        public const string SANDBOX_VIEW = "SANDBOX_VIEW";
        public const string CONTENT_RELEASE_ENABLED = "CONTENT_RELEASE_ENABLED";
        public const string CONTENT_RELEASE_CONTENT_SHOWN = "CONTENT_RELEASE_CONTENT_SHOWN";
        public const string AUTO_SHOW_CONTENT_RELEASE = "AUTO_SHOW_CONTENT_RELEASE";
        public const string ToPromo = "TO_PROMO";
        public const string LocationPostPayoff = "LOCATION_POST_PAYOFF";
        public const string DebugTeleport = "DebugTeleport";
        public const string HideLoadingScreen = "HideLoadingScreen";
    }
}
