using static Nerith.ADV.Utility;

namespace Nerith.ADV;

/// <summary>Commands that bring characters to the stage, dress and arm them, and remove them.</summary>
static class PresenceCommands
{
    const string Costume = "COS", Weapon = "WEP";

    /// <summary>Frames that pass after a row without anything else to wait for, so that its effect is seen.</summary>
    const int StayFrames = 3;

    /// <summary>
    /// Loads a heroine at a place, or walks her there if she is on the stage. Then she turns her eyes and takes a pose.
    /// </summary>
    [Command("STAY")]
    static void Stay(ADVCmds host, ScenarioRow row)
    {
        var key = host.ScenarioExecutor.CurrentCid = GetCharacterCID(row.Name, out var heroine);
        host.ActStay(key, heroine, row.Eye, row.Position, Acting.Of(row), row.Int(3));
        if (!host.ScenarioExecutor.IsWaiting())
            host.ActWaitFrame(StayFrames);
    }

    /// <summary>
    /// Loads a character who is not a heroine, such as NPCs/NPC_01/NPC_01 or MOBs/em001/em001, under a name for later
    /// rows.
    /// </summary>
    [Command("LOAD_NPC")]
    static void LoadNPC(ADVCmds host, ScenarioRow row) =>
        host.ActLoadNPC(host.ScenarioExecutor.CurrentCid = row.Cid, row.Param(3), row.Position, Acting.Of(row));

    /// <summary>Hides a character without unloading her. A monster goes as all its kind do: it dissolves into light.</summary>
    [Command("OUT")]
    static void Out(ADVCmds host, ScenarioRow row)
    {
        if (!host.CharacterModel.IsVisible(row.Cid))
            return;
        if (host.CharacterModel.IsMonster(row.Cid) && !host.IsCatchingUp)
            host.CharacterModel.Dissolve(row.Cid);
        else
            host.CharacterModel.Show(row.Cid, false);
    }

    /// <summary>Loads a heroine without showing her.</summary>
    [Command("MEMLOAD")]
    static void MemLoad(ADVCmds host, ScenarioRow row) =>
        host.ActMemLoad(GetCharacterCID(row.Name, out var heroine), heroine);

    /// <summary>Removes a visible character and unloads her model.</summary>
    [Command("MEMOUT")]
    static void MemOut(ADVCmds host, ScenarioRow row)
    {
        if (host.CharacterModel.IsVisible(row.Cid))
            host.CharacterModel.Delete(row.Cid);
    }

    /// <summary>Shows or hides the round shadow at a character's feet, and moves it if a place is named.</summary>
    [Command("SET_SHADOW")]
    static void SetShadow(ADVCmds host, ScenarioRow row) =>
        host.ActShadowSet(row.Cid, !IsFalse(row.Param(0)), row.Param(1), row.Param(2));

    /// <summary>Moves the origin to which the positions of characters and camera refer.</summary>
    [Command("SET_ORIGIN_POS")]
    static void SetOrigin(ADVCmds host, ScenarioRow row)
    {
        var (position, rotation) = GetPosition(host.Locator, row.Param(0), row.Param(1));
        host.RootPosition.SetBaseTransform(position, rotation);
    }

    /// <summary>
    /// Dresses a heroine in the costume of a character, which moves her to the origin; or gives her a weapon: without an
    /// id her own, with 0 none.
    /// </summary>
    [Command("EQUIP")]
    static void Equip(ADVCmds host, ScenarioRow row)
    {
        var key = GetCharacterCID(row.Param(1), out var heroine);
        if (row.Param(0) == Costume)
            host.ActEquipCostume(key, heroine, row.Param(2));
        else if (row.Param(0) == Weapon)
            host.ActEquipWeapon(key, row.Int(2, -1));
    }

    [Preload("STAY"), Preload("MEMLOAD")]
    static void NoteHeroine(ADVCmds host, ScenarioRow row) =>
        host.CharacterModel.AddPreloadPCTarget(GetCharacterCID(row.Name, out var heroine), heroine);

    [Preload("LOAD_NPC")]
    static void NoteNPC(ADVCmds host, ScenarioRow row) => host.CharacterModel.AddPreloadNPCTarget(row.Cid, row.Param(3));

    [Preload("EQUIP")]
    static void NoteEquipment(ADVCmds host, ScenarioRow row)
    {
        var key = GetCharacterCID(row.Param(1), out var heroine);
        if (row.Param(0) == Costume)
            host.CharacterModel.AddPreloadPCTarget(key, heroine, row.Param(2), row.Int(2, -1));
        else if (row.Param(0) == Weapon)
            host.CharacterModel.AddPreloadWeaponTarget(key, row.Int(2, -1));
    }
}
