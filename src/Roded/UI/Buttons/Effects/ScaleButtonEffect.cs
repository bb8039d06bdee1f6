using Engine.Numbers;
using Engine.Objects;

namespace Roded.UI;

/// <summary>Gives a button another size while it is pressed.</summary>
public sealed class ScaleButtonEffect : ZUIButtonEffect
{
    /// <summary>The button itself unless another is named.</summary>
    public Transform TransformToAffect;

    [Authored]
    private Vector3 _downScale = Vector3.One;

    /// <summary>The size while pressed follows from the usual one.</summary>
    [Authored]
    private bool _useScaleByFactor;

    [Authored]
    private float _scaleByFactor = 1;

    private Vector3 _initialScale = Vector3.One;

    protected override void OnCreated()
    {
        base.OnCreated();
        if (!Alive(TransformToAffect))
        {
            TransformToAffect = Transform;
        }
        _initialScale = TransformToAffect.LocalScale;
        if (_useScaleByFactor)
        {
            _downScale = _initialScale * _scaleByFactor;
        }
    }

    protected override void OnButtonPressed(IZUIButton button) => SetScale(_downScale);

    protected override void OnButtonReleased(IZUIButton button) => SetScale(_initialScale);

    protected override void OnButtonSelected(IZUIButton button) => SetScale(_initialScale);

    protected override void OnButtonDeselected(IZUIButton button) => SetScale(_initialScale);

    private void SetScale(Vector3 scale)
    {
        if (Alive(TransformToAffect))
        {
            TransformToAffect.LocalScale = scale;
        }
    }
}
