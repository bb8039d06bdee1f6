using Engine.Drawing;
using Engine.Motion;
using Engine.Objects;
using Engine.Screen;

namespace ZARQ.UI.Widgets;

/// <summary>Lets a gleam run over a picture, again and again.</summary>
public sealed class UIShine : SceneComponent
{
    private const string Location = "_ShineLocation";

    /// <summary>The start of the gleam's way; the next field is its end.</summary>
    public float MinShine = 0.15f;

    public float MaxShine = 1.5f;

    /// <summary>Its material needs a shader that can shine.</summary>
    [Authored, Needed]
    private Graphic _renderer;

    [Authored]
    private float _shineTime = 0.5f;

    [Authored]
    private float _shineWidth = 0.2f;

    private Material _shineMat;
    private TweenSequence _shineSequence;

    /// <param name="frequency">Seconds between two gleams.</param>
    public void StartShine(float frequency)
    {
        Stop();
        _renderer.Material = _shineMat = _renderer.Material.Copy();
        _shineMat.SetFloat(Location, MinShine);
        _shineMat.SetFloat("_ShineWidth", _shineWidth);
        _shineSequence = Tweens.Sequence().AppendInterval(frequency).Append(Tweens.To(() => MinShine, UpdateShine, MaxShine, _shineTime));
        _shineSequence.WithLoops(-1);
    }

    public void UpdateShine(float position) => _shineMat.SetFloat(Location, position);

    protected override void OnDestroyed() => Stop();

    private void Stop()
    {
        _shineSequence?.Kill();
        Destroy(_shineMat);
    }
}
