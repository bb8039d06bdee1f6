using Engine.Drawing;
using Engine.Objects;
using Engine.Screen;
using Roded.Extensions;
using Roded.PostProcessing;
using ZARQ.Services.Core;

namespace ZARQ.UI;

/// <summary>Softens the world behind a popup as the shade over it comes and goes, so that the popup stands out. Slow devices do without.</summary>
public sealed class BlursWorld : SceneComponent
{
    [Authored, Needed]
    private Graphic _shade;

    /// <summary>The opacity of the complete shade.</summary>
    [Authored]
    private float _fullAlpha = 0.4f;

    private BlurPostProcess _blur;

    protected override void OnFrame()
    {
        if (!Alive(_blur) && Picture.MainCamera is { } camera && !BenchmarkService.IsLowTierDevice)
        {
            _blur = camera.SceneObject.GetOrAddComponent<BlurPostProcess>();
        }
        if (Alive(_blur))
        {
            _blur.Amount = _shade.Color.A / _fullAlpha;
        }
    }

    protected override void OnDisabled()
    {
        Destroy(_blur);
        _blur = null;
    }
}
