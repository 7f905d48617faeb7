/*
 * Declares table rows as positional records: the constructor's arguments become init-only
 * properties, and two rows are equal if they have the same type and equal values. BuiltRow gives
 * them all one text form, and GambitRow adds the columns that both gambit halves share. The
 * records are nested in MasterData2.Types, so they are reached by the same path as the other row
 * types there. Nothing here checks a value or an id, so that is up to whoever builds the rows.
 */
namespace Nerith.Master;

/// <summary>
/// A row of a table that the client builds itself. Such rows stand beside the downloaded ones and are named like them.
/// </summary>
public abstract record BuiltRow
{
    /// <summary>
    /// Reads the public properties of the row's runtime type, so a new column shows up by itself: a
    /// MStampData of 3 and "a" gives "id:3, stamp:a". Sealed, because each derived record would
    /// otherwise get a ToString of its own from the compiler. The invariant culture keeps a decimal
    /// point in floats everywhere, and null becomes empty text. Reflection promises no order of the
    /// properties.
    /// </summary>
    public sealed override string ToString() =>
        string.Join(", ", GetType().GetProperties().Select(p => FormattableString.Invariant($"{p.Name}:{p.GetValue(this)}")));
}

/// <summary>Half of a gambit. All cost the same, and none belongs to an event or has a time.</summary>
public abstract record GambitRow(
    int EventId = -1, int ItemType = (int)General.eRewardTypes.Money, int ItemId = 0, int Quantity = 1000, string Eneo = "",
    string Enec = "") : BuiltRow;

public sealed partial class MasterData2
{
    public static partial class Types
    {
        // Profile and rank matches
        public sealed record MCommentTemplateData(int ID, string comment, int default_word_id_1, int default_word_id_2) : BuiltRow;
        /// <summary>
        /// The spelling of a column is also its name in the text form, here "ID:" but "Id:" or
        /// "id:" in other rows, so a rename changes that text.
        /// </summary>
        public sealed record MCommentWordData(int ID, string word) : BuiltRow;
        /// <summary>
        /// GambitRow is named without arguments, so its constructor fills in all its defaults, such
        /// as EventId -1 and Quantity 1000. An object initializer or a with expression can still
        /// set them for a single row.
        /// </summary>
        public sealed record MBattleGambitCondition(int Id, string Name, int ConditionId, int Param1, int Param2, int Param3) : GambitRow;
        /// <summary>
        /// Equality covers the inherited columns too: two actions that differ only in Quantity are
        /// not equal.
        /// </summary>
        public sealed record MBattleGambitAction(int Id, string Name, int ActionId, int Param1) : GambitRow;
        public sealed record MStampData(int id, string stamp) : BuiltRow;
        public sealed record MRankingPointRewardData(int id, int need_event_point, int type, int reward_id, int quantity) : BuiltRow;

        // Heroines: how they move, stand and speak
        public sealed record MAnimationData(int id, int heroine_id, int tag, int param, string filePath, int nextAnimID, int relativeAnimID)
            : BuiltRow;
        public sealed record MCharacterIdleActionData(int id, int character_id, string serif, int motion_trigger_no, int home_voice_id)
            : BuiltRow;
        public sealed record MTutorialVoiceData(int id, string TutorialVoiceTag, string text, string voice_name, string sheet_name)
            : BuiltRow;
        public sealed record MDatingRankRateDummyData(int id, int evaluation_threshold, string dating_rank_rule) : BuiltRow;

        // Places
        public sealed record MCardOffsetData(int id, int x, int y, int scale) : BuiltRow;
        /// <summary>
        /// Equality compares the array by reference, so two rows with the same flags in separate
        /// arrays differ. The text form shows only the array's type name, not the flags.
        /// </summary>
        public sealed record MHomeStagePlacementData(int id, string name, string stage_prefab, bool[] is_standing_position_array)
            : BuiltRow;
        public sealed record MHomePositionData(
            int id, int character_id, int position_id, float position_x, float position_y, float position_z) : BuiltRow;

        // Photo studio
        public sealed record MPhotoBodyMotionData(
            int id, string name, int photo_point, int character_id, int animation_id, int unlock_condition_id) : BuiltRow;
        /// <summary>
        /// Has the same columns as MPhotoBodyMotionData but is a type of its own, so a face row
        /// never equals a body row, even with the same values.
        /// </summary>
        public sealed record MPhotoFaceMotionData(
            int id, string name, int photo_point, int character_id, int animation_id, int unlock_condition_id) : BuiltRow;
        /// <summary>
        /// The face motion comes before the body motion. Both are int, so swapped arguments would
        /// compile unnoticed; named arguments prevent that.
        /// </summary>
        public sealed record MPhotoCostumeData(
            int id, int photo_point, int armor_view_id, int default_photo_face_motion_id, int default_photo_body_motion_id,
            int unlock_condition_id) : BuiltRow;
        public sealed record MPhotoCharaFrameData(int id, int photo_point, int unlock_condition_id) : BuiltRow;
        public sealed record MPhotoPictureFrameData(int id, string name, int photo_point, int unlock_condition_id) : BuiltRow;
        public sealed record MPhotoWeatherData(int id, string name, int photo_point, string prefab_asset, int unlock_condition_id)
            : BuiltRow;
        /// <summary>
        /// Has neither photo_point nor unlock_condition_id, unlike the other photo rows, so code
        /// that goes by those columns can't treat it like them.
        /// </summary>
        public sealed record MPhotoEffectData(int id, string name, string effect) : BuiltRow;

        /// <summary>The voices of one heroine, by the moment at which she speaks them.</summary>
        public sealed record MCharacterVoiceData(
            int id,
            int btl_start_id_1, int btl_start_id_2, int btl_start_boss_id_1, int btl_end_id_1, int btl_end_id_2, int btl_end_id_3,
            int btl_down_id_1, int btl_damage_id_1, int btl_damage_id_2, int btl_get_support_id_1, int btl_support_id_1,
            int btl_normal_attack_id_1, int btl_normal_attack_id_2, int btl_support_attack_id_1,
            int btl_attack_fire_id_1, int btl_attack_water_id_1, int btl_attack_earth_id_1, int btl_attack_wind_id_1,
            int btl_attack_normal_id_1, int btl_attack_normal_id_2, int btl_support_recover_id_1, int btl_support_recover_id_2,
            int btl_support_buf_id_1, int btl_support_debuf_id_1,
            int btl_unique00_id_1, int btl_unique01_id_1, int btl_unique02_id_1, int btl_unique03_id_1, int btl_unique04_id_1,
            int btl_unique05_id_1, int btl_unique06_id_1,
            int gacha_card_id_1, int gacha_card_id_2, int gacha_card_id_3, int gacha_card_id_4,
            int date_selecting_id_1, int date_selecting_id_2, int date_selecting_id_3,
            int date_selected_id_1, int date_selected_id_2, int date_selected_id_3,
            int date_neglect_id_1, int date_neglect_id_2, int date_neglect_id_3,
            int date_greeting_res_1_id_1, int date_greeting_res_1_id_2, int date_greeting_res_2_id_1, int date_greeting_res_2_id_2,
            int date_greeting_res_3_id_1, int date_greeting_res_3_id_2, int date_greeting_res_4_id_1, int date_greeting_res_4_id_2,
            int date_greeting_res_5_id_1, int date_greeting_res_5_id_2, int date_greeting_res_6_id_1, int date_greeting_res_6_id_2,
            int date_greeting_res_7_id_1, int date_greeting_res_7_id_2,
            int date_present_start_id_1, int date_present_start_id_2, int date_present_start_id_3,
            int date_present_res_1_id_1, int date_present_res_1_id_2, int date_present_res_2_id_1, int date_present_res_2_id_2,
            int date_present_res_3_id_1, int date_present_res_3_id_2, int date_present_res_4_id_1, int date_present_res_4_id_2,
            int date_present_res_5_id_1, int date_present_res_5_id_2,
            int date_spot_rank_up_id, int date_memorabilia_id_1, int date_memorabilia_id_2,
            int date_rare_memorabilia_id_1, int date_rare_memorabilia_id_2, int date_present_id_1, int date_present_id_2) : BuiltRow;
    }
}
