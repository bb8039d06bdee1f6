using System.Collections.Generic;
using System.Runtime.CompilerServices;
using Roded.Analytics;

/// <summary>
/// Every event that the game itself tells, one method each: the method is the event, its arguments are the event's
/// parameters by their names. Values are texts already.
/// </summary>
public static class Telemetry
{
    /// <summary>The form that events have had since the third set of them.</summary>
    public static readonly bool GeneratorVersion3 = true;

    public static void FinishFTUX(string duration_ftux)
        => Send(nameof(FinishFTUX), new() { duration_ftux });

    public static void FinishFtuxDino(string duration_ftux, string entry_point)
        => Send(nameof(FinishFtuxDino), new() { duration_ftux, entry_point });

    public static void WorldTransport(string start_point_world, string end_point_world, string transportation_entry_point, string duration)
        => Send(nameof(WorldTransport), new() { start_point_world, end_point_world, transportation_entry_point, duration });

    public static void GetReward(
        string world, string reason, string reason_detail, string reward_hero, string reward_hero_play, string reward_position, string reward_name,
        string reward_type, string reward_interrupt_activity, string nb_total_treats_to_reward, string nb_total_treats_earned_GEO,
        string nb_total_treats_earned_WO, string nb_total_treats_available, string percent_collected_available, string world_reset, string duration)
        => Send(nameof(GetReward), new()
        {
            world, reason, reason_detail, reward_hero, reward_hero_play, reward_position, reward_name, reward_type, reward_interrupt_activity,
            nb_total_treats_to_reward, nb_total_treats_earned_GEO, nb_total_treats_earned_WO, nb_total_treats_available, percent_collected_available,
            world_reset, duration,
        });

    public static void ActivateCharacterMission(
        string character_name, string character_mission_detail, string nb_total_started, string detail_location_character,
        string nb_total_current_activated)
        => Send(nameof(ActivateCharacterMission), new()
        {
            character_name, character_mission_detail, nb_total_started, detail_location_character, nb_total_current_activated,
        });

    public static void StartCharacterMission(
        string entry_point, string character_name, string rescue_name, string hero_name, string nb_total_started, string location_character,
        string duration_character_mission_idle)
        => Send(nameof(StartCharacterMission), new()
        {
            entry_point, character_name, rescue_name, hero_name, nb_total_started, location_character, duration_character_mission_idle,
        });

    public static void CompleteCharacterMission(
        string character_name, string rescue_name, string hero_name, string character_mission_completed, string nb_Total_mission_completed,
        string session_mission_completed, string duration_CharacterMission, string nb_total_Treats_collected, string nb_total_treats_won,
        string location_character_complete)
        => Send(nameof(CompleteCharacterMission), new()
        {
            character_name, rescue_name, hero_name, character_mission_completed, nb_Total_mission_completed, session_mission_completed,
            duration_CharacterMission, nb_total_Treats_collected, nb_total_treats_won, location_character_complete,
        });

    public static void ActivateHeroMission(string hero_name, string nb_total_started, string location_character)
        => Send(nameof(ActivateHeroMission), new() { hero_name, nb_total_started, location_character });

    public static void StartHeroMission(
        string entry_point, string hero_name, string hero_mission_detail, string hero_mission_progression, string past_mission_hero,
        string past_hero_progression, string nb_total_started, string nb_total_completed, string location_hero, string duration_hero_mission_idle,
        string hero_mission_level)
        => Send(nameof(StartHeroMission), new()
        {
            entry_point, hero_name, hero_mission_detail, hero_mission_progression, past_mission_hero, past_hero_progression, nb_total_started,
            nb_total_completed, location_hero, duration_hero_mission_idle, hero_mission_level,
        });

    public static void CompleteHeroMission(
        string hero_name, string hero_mission_detail, string hero_mission_progression, string past_mission_hero, string past_hero_progression,
        string nb_total_started, string nb_total_completed, string nb_total_mission_completed, string duration_HeroMission,
        string nb_total_treats_won, string location_hero_complete, string hero_mission_completed, string hero_mission_completed_detail,
        string hero_Mission_Level)
        => Send(nameof(CompleteHeroMission), new()
        {
            hero_name, hero_mission_detail, hero_mission_progression, past_mission_hero, past_hero_progression, nb_total_started, nb_total_completed,
            nb_total_mission_completed, duration_HeroMission, nb_total_treats_won, location_hero_complete, hero_mission_completed,
            hero_mission_completed_detail, hero_Mission_Level,
        });

    public static void CloseSingleTapAct(
        string single_tap_detail, string single_tap_duration, string location_single_tap, string main_character, string treat_earned)
        => Send(nameof(CloseSingleTapAct), new() { single_tap_detail, single_tap_duration, location_single_tap, main_character, treat_earned });

    public static void CloseSingleGoalActivity(
        string single_goal_detail, string single_mechanic_detail, string single_complete, string single_complete_detail, string single_goal_duration,
        string location_single_goal, string nb_total_possible_treats, string nb_total_won_treats, string pop_up_enabled, string main_character,
        string entry_point)
        => Send(nameof(CloseSingleGoalActivity), new()
        {
            single_goal_detail, single_mechanic_detail, single_complete, single_complete_detail, single_goal_duration, location_single_goal,
            nb_total_possible_treats, nb_total_won_treats, pop_up_enabled, main_character, entry_point,
        });

    public static void CloseMultiGoalActivity(
        string multi_goal_detail, string multi_mechanic_detail, string multi_complete, string multi_complete_detail, string multi_duration,
        string location_multi, string percent_score, string nb_total_possible_treats, string nb_total_won_treats, string pop_up_enabled,
        string main_character, string entry_point)
        => Send(nameof(CloseMultiGoalActivity), new()
        {
            multi_goal_detail, multi_mechanic_detail, multi_complete, multi_complete_detail, multi_duration, location_multi, percent_score,
            nb_total_possible_treats, nb_total_won_treats, pop_up_enabled, main_character, entry_point,
        });

    public static void CloseBringItem(
        string bringItem_detail, string bringItem_complete, string drop_out_activity_type, string drop_out_activity_detail, string drop_out_location,
        string item_location_pickup, string item_location_final, string item_duration, string nb_total_possible_treats, string nb_total_won_treats,
        string pop_up_enabled, string main_character, string entry_point, string nb_items_available)
        => Send(nameof(CloseBringItem), new()
        {
            bringItem_detail, bringItem_complete, drop_out_activity_type, drop_out_activity_detail, drop_out_location, item_location_pickup,
            item_location_final, item_duration, nb_total_possible_treats, nb_total_won_treats, pop_up_enabled, main_character, entry_point,
            nb_items_available,
        });

    public static void ClosePupTray(
        string entry_point, string entry_point_detail, string entry_point_hero, string duration, string exit_reason, string exit_reason_detail,
        string world)
        => Send(nameof(ClosePupTray), new() { entry_point, entry_point_detail, entry_point_hero, duration, exit_reason, exit_reason_detail, world });

    public static void ChangeHero(
        string change_point, string previous_hero, string active_hero, string nb_total_treats_collected, string nb_total_treats_earned,
        string nb_total_rewards, string total_duration, string nb_total_locations, string detail_total_locations)
        => Send(nameof(ChangeHero), new()
        {
            change_point, previous_hero, active_hero, nb_total_treats_collected, nb_total_treats_earned, nb_total_rewards, total_duration,
            nb_total_locations, detail_total_locations,
        });

    public static void ExitLocation(
        string transit_reason, string past_location, string new_location, string active_hero_initial, string active_hero_arrived,
        string nb_total_treats_collected, string nb_total_treats_earned, string nb_total_treats_available, string percent_treats_collected,
        string nb_total_treats_not_collected, string nb_total_rewards, string duration, string nb_total_characters, string detail_total_characters)
        => Send(nameof(ExitLocation), new()
        {
            transit_reason, past_location, new_location, active_hero_initial, active_hero_arrived, nb_total_treats_collected, nb_total_treats_earned,
            nb_total_treats_available, percent_treats_collected, nb_total_treats_not_collected, nb_total_rewards, duration, nb_total_characters,
            detail_total_characters,
        });

    public static void CloseMap(
        string entry_point, string entry_point_detail, string exit_reason, string exit_reason_detail, string duration,
        string clicked_character_mission, string detail_character_mission, string available_character_mission,
        string list_available_character_mission, string current_location, string current_character, string button_display, string total_viewed_count,
        string tray_icon_selected, string tray_icon_selected_list, string tray_icon_started, string tray_icon_ended)
        => Send(nameof(CloseMap), new()
        {
            entry_point, entry_point_detail, exit_reason, exit_reason_detail, duration, clicked_character_mission, detail_character_mission,
            available_character_mission, list_available_character_mission, current_location, current_character, button_display, total_viewed_count,
            tray_icon_selected, tray_icon_selected_list, tray_icon_started, tray_icon_ended,
        });

    public static void LocationReset(
        string trigger_reset_location, string trigger_reset_location_detail, string trigger_reset_midnight, string nb_locations_reset,
        string nb_locations_reset_detail, string nb_total_activities_completed, string list_total_activities_completed,
        string nb_total_activities_present, string world)
        => Send(nameof(LocationReset), new()
        {
            trigger_reset_location, trigger_reset_location_detail, trigger_reset_midnight, nb_locations_reset, nb_locations_reset_detail,
            nb_total_activities_completed, list_total_activities_completed, nb_total_activities_present, world,
        });

    public static void SceneTrigger(string skip_scene_name, string skip_triggered, string scene_duration, string scene_activity_detail)
        => Send(nameof(SceneTrigger), new() { skip_scene_name, skip_triggered, scene_duration, scene_activity_detail });

    public static void ReactionCollide(string collide_detail, string location_single_tap, string main_character)
        => Send(nameof(ReactionCollide), new() { collide_detail, location_single_tap, main_character });

    public static void CollectSeasonalReward(
        string seasonal_reward_detail, string seasonal_reward_duration, string seasonal_detail, string location_won)
        => Send(nameof(CollectSeasonalReward), new() { seasonal_reward_detail, seasonal_reward_duration, seasonal_detail, location_won });

    public static void CloseCreativeSteps(
        string creative_detail, string creative_exit_reason, string creative_completed, string creative_duration, string treats_earned,
        string nb_steps_available, string nb_steps_completed, string list_final_placements, string location_creative, string main_character_creative)
        => Send(nameof(CloseCreativeSteps), new()
        {
            creative_detail, creative_exit_reason, creative_completed, creative_duration, treats_earned, nb_steps_available, nb_steps_completed,
            list_final_placements, location_creative, main_character_creative,
        });

    public static void CloseHighScore(
        string highscore_detail, string highscore_exit_reason, string highscore_exit_score, string highscore_duration, string treats_earned,
        string location_high_score, string main_character_highscore)
        => Send(nameof(CloseHighScore), new()
        {
            highscore_detail, highscore_exit_reason, highscore_exit_score, highscore_duration, treats_earned, location_high_score,
            main_character_highscore,
        });

    public static void CloseRaceActivity(
        string exit_reason, string main_character, string opponent_character, string race_won, string opponent_speed_percent, string race_duration,
        string location_race, string nb_treats_won, string track_layout, string stunt_pieces_triggered, string stunts_performed,
        string nb_speedboosts_used)
        => Send(nameof(CloseRaceActivity), new()
        {
            exit_reason, main_character, opponent_character, race_won, opponent_speed_percent, race_duration, location_race, nb_treats_won,
            track_layout, stunt_pieces_triggered, stunts_performed, nb_speedboosts_used,
        });

    public static void CloseTrackPieceInteraction(
        string track_piece_detail, string duration, string location_track_piece, string stunt_piece, string stunt_performed, string nb_treat_earned,
        string main_character)
        => Send(nameof(CloseTrackPieceInteraction), new()
        {
            track_piece_detail, duration, location_track_piece, stunt_piece, stunt_performed, nb_treat_earned, main_character,
        });

    public static void CloseFixableActivity(
        string fixable_detail, string fixable_mechanic_detail, string fixable_goal_type, string fixable_complete, string fixable_complete_detail,
        string fixable_duration, string fixable_was_broken, string location_fixable, string percent_score, string nb_total_possible_treats,
        string nb_total_won_treats, string main_character)
        => Send(nameof(CloseFixableActivity), new()
        {
            fixable_detail, fixable_mechanic_detail, fixable_goal_type, fixable_complete, fixable_complete_detail, fixable_duration,
            fixable_was_broken, location_fixable, percent_score, nb_total_possible_treats, nb_total_won_treats, main_character,
        });

    public static void FixableBroken(string fixable_detail, string location_fixable)
        => Send(nameof(FixableBroken), new() { fixable_detail, location_fixable });

    public static void CloseNewContentPopUp(string duration_newcontent, string exit_point, string video_skipped)
        => Send(nameof(CloseNewContentPopUp), new() { duration_newcontent, exit_point, video_skipped });

    public static void FixableAlert(string fixable_detail, string location_fixable)
        => Send(nameof(FixableAlert), new() { fixable_detail, location_fixable });

    public static void MinionAttack(string location_valdro, string total_treats_earned, string minion_detail)
        => Send(nameof(MinionAttack), new() { location_valdro, total_treats_earned, minion_detail });

    private static void Send(string name, Values values) => RodedTelemetry.LogEvent(name, values.ToParameters(), ignoreWhitelist: false);

    /// <summary>Each value goes by the name of the argument that held it.</summary>
    private sealed class Values : List<KeyValuePair<string, string>>
    {
        public void Add(string value, [CallerArgumentExpression(nameof(value))] string key = "") => Add(new KeyValuePair<string, string>(key, value));

        public Dictionary<string, string> ToParameters() => new(this) { ["custom"] = "True" };
    }
}
