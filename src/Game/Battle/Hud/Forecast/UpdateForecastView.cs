namespace Nerith.Battle;

sealed class UpdateForecastView : CommandView<UpdateForecast>
{
    public override IEnumerator<Wait> Play(ViewCommandPlayState state, IEventContext? eventContext) =>
        state.Context.CharaForecast.RemoveChara(Command.Chara);
}
