using static Nerith.General.SoundDefine;

namespace Nerith.UI;

/// <summary>Lists the lines that a character's growth board unlocks. Only one plays at a time.</summary>
public sealed class VoiceAchievementList : Component
{
    [Authored] readonly CellList list = null!;

    iSound? soundPlay;
    VoiceElement? speaking;

    public void UpdateList(int characterId)
    {
        var lines = MasterData.GetMRewardVoiceAll()
            .Where(row => row.Tag == (int)eSoundTags.HEARTSCOPE_REWARD && row.Param == characterId).ToList();
        list.Show<VoiceElement>(lines.Count, (row, index) =>
        {
            row.SetElement(lines[index], LocalUser.Instance.GetTUserVoiceInventory(lines[index].Id) is not null);
            row.SetAnimation(false);
            row.ClickElement = VoicePlay;
        });
    }

    public void CloseEvent() => soundPlay?.Stop(SoundUtility.FADE);

    protected override void OnDestroy() => soundPlay = null;

    void VoicePlay(MSoundData? line, VoiceElement row)
    {
        soundPlay?.Stop();
        speaking.Alive()?.SetAnimation(false);
        speaking = row;
        var sound = SoundUtility.PlayVoice(line);
        soundPlay = sound;
        row.SetAnimation(sound is not null);
        sound?.OnStop += () =>
        {
            if (soundPlay != sound)
                return;
            soundPlay = null;
            row.SetAnimation(false);
        };
    }
}
