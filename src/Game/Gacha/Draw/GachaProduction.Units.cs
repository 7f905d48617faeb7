/*
 * Plays the reveal of one prize as a coroutine, from copying the loaded pieces to destroying them.
 * ExecuteCard puts the prize's own piece inside that of the shard, has Bind fill both from the
 * master data, and plays them while the next prize is read. The order matters: all is bound before
 * the loading screen goes, and the stage is covered before the piece is destroyed.
 */
using Nerith.Auralis;
using Nerith.UI;
using static Nerith.Rules.DrawNames;

namespace Nerith.Gacha;

// The reveal of one prize: its shard breaks, and the prize's own piece plays inside the piece of the shard.
public sealed partial class GachaProduction
{
    const string CharaCameraName = "Chara Camera";

    /// <param name="next">The next prize, which is loaded meanwhile.</param>
    IEnumerator<Wait> ExecuteCard(CardData unit, CardData? next)
    {
        var reveal = Copy(readAhedCard.GetRankupObject(unit.GetRankupPath()));
        var own = Copy(readAhedCard.CardDataObject!);
        readAhedCard.LeaveOwnTo(own.Node);
        if (unit.HasMovingStill)
            own.Become(readAhedCard.GetSkeletalObject(unit)!);
        var start = reveal.Hold(Tracks.Rankup, Clips.Rankup, own).Start;
        // Bind goes through the list of the outer piece only, so the binders of the inner one have
        // to join it first.
        reveal.ResolveReferences.AddRange(own.ResolveReferences);
        own.Node.SetParent(reveal.Node);

        var isCard = unit.Type == GachaItemType.Card;
        var message = MasterData.GetMGachaVoiceMessageAll()
            .FirstOrDefault(row => (isCard ? row.CardId : row.CharacterId) == unit.Id);
        // Only a bank that was not loaded before is unloaded afterwards.
        var bank = MasterData.GetMGachaVoice(message?.VoiceId ?? 0)?.CueSheet;
        if (bank is not null && !SoundManager.Instance.IsNeedLoadBank(bank))
            bank = null;
        if (bank is not null)
            yield return Wait.For(SoundManager.Instance.LoadBank(bank));
        yield return Wait.For(Bind(reveal, unit, message));

        var charaCamera = isCard ? Scenes.FindNode(CharaCameraName) : null;
        charaCamera?.ActiveSelf = false;
        // Runs when the coroutine ends or is disposed, so the camera also comes back if the reveal
        // is broken off. For a character it is null and nothing is switched.
        using var restore = Disposable.Create(() => charaCamera.Alive()?.ActiveSelf = true);
        if (next is not null)
            Run(readAhedCard.Read(next));
        Loading.Instance.Hide();
        Playing = reveal;
        yield return Wait.For(reveal.PlayAndWaitOpen(unit, start));

        yield return Wait.For(CoverStage());
        reveal.Node.Destroy();
        view.ShowStill(null);
        if (bank is not null)
            yield return Wait.For(SoundManager.Instance.UnloadBank(bank));
        // The next call takes its pieces from the same reader straight away, so the reading begun
        // above has to be finished before this one returns.
        yield return Wait.Until(() => !readAhedCard.IsRunning);
    }

    IEnumerator<Wait> Bind(GachaProductionObject reveal, CardData unit, MGachaVoiceMessage? message)
    {
        // Whatever is not found as a card is looked up as a character; from here on, a null card
        // means a character.
        var card = unit.Type == GachaItemType.Card ? MasterData.GetMCard(unit.Id) : null;
        var character = card is null ? MasterData.GetMCharacter(unit.Id) : null;
        view.CardChara.SetMode(card is null ? SwitchMode.PatternB : SwitchMode.PatternA);
        view.ShowRarity(card?.Rare ?? character!.Rare);
        view.IconNew.ActiveSelf = unit.NewCard;
        if (character is not null)
            stage!.ShowSky(isNight: character.Celestial == 1);
        foreach (var binder in reveal.ResolveReferences)
        {
            yield return Wait.For(binder.ResolveReferences(view));
            if (card is null)
                binder.ResolveReferencesChara(view, character!, message);
            else
                binder.ResolveReferencesCard(view, card, message, cardBack);
        }
    }
}
