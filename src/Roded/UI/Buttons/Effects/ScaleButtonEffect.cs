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
    private bool _isDown;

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

    protected override void OnDisabled()
    {
        base.OnDisabled();
        // The effect won't be told when the finger is lifted.
        if (_isDown)
        {
            Show(isDown: false);
        }
    }

    protected override void OnButtonPressed(IZUIButton button) => Show(isDown: true);

    protected override void OnButtonReleased(IZUIButton button) => Show(isDown: false);

    protected override void OnButtonSelected(IZUIButton button) => Show(isDown: false);

    protected override void OnButtonDeselected(IZUIButton button) => Show(isDown: false);

    private void Show(bool isDown)
    {
        _isDown = isDown;
        if (Alive(TransformToAffect))
        {
            TransformToAffect.LocalScale = isDown ? _downScale : _initialScale;
        }
    }
}
