using Engine.Numbers;
using Engine.Objects;

namespace Roded.UI.Components;

/// <summary>Another size while it is pressed.</summary>
public class UIButtonScaleEffect : UIButtonEffect
{
    [Authored]
    private Vector3 _downScale = Vector3.One;

    /// <summary>The factor counts, and not the size.</summary>
    [Authored]
    private bool _useScaleByFactor;

    [Authored]
    private float _scaleByFactor = 1;

    private Vector3 _initialScale = Vector3.One;

    public void ResetSize() => OnButtonUp();

    protected override void OnCreated()
    {
        base.OnCreated();
        _initialScale = _targetObject.Transform.LocalScale;
        if (_useScaleByFactor)
        {
            _downScale = _initialScale * _scaleByFactor;
        }
    }

    protected override void OnButtonDown() => _targetObject.Transform.LocalScale = _downScale;

    protected override void OnButtonUp() => _targetObject.Transform.LocalScale = _initialScale;

    protected override void OnButtonFire() => OnButtonUp();

    protected override void OnButtonCancel() => OnButtonUp();
}
