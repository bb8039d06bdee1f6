namespace Roded.RodedNetwork.Hub;

/// <summary>One game with a film, on an upright screen. Its way out comes later, where the configuration asks for that.</summary>
public sealed class MoreRodedPortraitVideoView : MoreRodedVideoPopupView
{
    private const float LowerBy = 268;

    private UIContentContainer _container;

    public override int CloseButtonTimer => CachedAdvertisement?.AdEntry.CloseButtonTimer ?? 0;

    public override void CreateLayout()
    {
        _container = IfAlive(_container) ?? Lower(LowerBy);
        base.CreateLayout();
    }
}
