using Engine;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;

namespace Roded.Platforms.Plugins;

/// <summary>A picture that turns while the player has to wait, also while the game's time stands still.</summary>
public sealed class NativeSpinnerWindow : SceneComponent
{
    private const float DegreesPerSecond = -180;

    [Authored]
    private Image _overlay;

    [Authored]
    private Transform _sign;

    public void Show(bool isOverlayVisible)
    {
        SceneObject.KeepAcrossScenes();
        _overlay.SceneObject.SetActive(isOverlayVisible);
    }

    protected override void OnFrame() => _sign.Rotate(new Vector3(0, 0, DegreesPerSecond * Clock.UnscaledDelta));
}
