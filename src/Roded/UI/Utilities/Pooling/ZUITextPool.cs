using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Letters;
using Roded.Patterns.Pooling;

namespace Roded.UI.Utilities.Pooling;

/// <summary>Lends labels that all look alike.</summary>
public sealed class ZUITextPool : SceneObjectPool
{
    [Authored]
    private FontSettings _fontData = new();

    [Authored]
    private Color _color = Color.White;

    [Authored]
    private bool _raycastTarget;

    [Authored]
    private float _fillInterval = 0.1f;

    [Authored]
    private int _fillCount;

    [Authored]
    private string _instanceName = "Text";

    /// <summary>For labels that are made from now on.</summary>
    public FontSettings FontData { get => _fontData; set => _fontData = value; }

    protected override void OnCreated()
    {
        base.OnCreated();
        ActionOnCreate += OnObjectCreated;
        TemporalFill(_fillCount, _fillCount > 0 ? _fillInterval : 0);
    }

    protected override void OnDestroyed()
    {
        ActionOnCreate -= OnObjectCreated;
        base.OnDestroyed();
    }

    private void OnObjectCreated(SceneObject made)
    {
        made.Name = _instanceName;
        var text = made.AddComponent<ZUIText>();
        text.FontSettings = _fontData;
        text.SetStyle(_fontData.Style);
        text.Color = _color;
        text.IsTouchTarget = _raycastTarget;
    }
}
