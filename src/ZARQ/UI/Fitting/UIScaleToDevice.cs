using System;
using System.Collections.Generic;
using Engine.Device;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.UI.Fitting;

/// <summary>The place and size of an object on screens of one shape.</summary>
[Serializable]
public sealed class ScreenRatioTransform
{
    public UIScaleToDevice.ScreenRatios _screenRatio;
    public Vector3 _scaleMultiplier = Vector3.One;
    public float _fontScale = 1;
    public Vector3 _positionOffset;
    public Vector3 _rotationOffset;
    public List<SceneObject> _objectsToToggleOn = [];
    public List<SceneObject> _objectsToToggleOff = [];

    public void Clone(ScreenRatioTransform other)
    {
        ArgumentNullException.ThrowIfNull(other);
        (_screenRatio, _scaleMultiplier, _fontScale) = (other._screenRatio, other._scaleMultiplier, other._fontScale);
        (_positionOffset, _rotationOffset) = (other._positionOffset, other._rotationOffset);
        (_objectsToToggleOn, _objectsToToggleOff) = (other._objectsToToggleOn, other._objectsToToggleOff);
    }
}

/// <summary>Places something by the shape of the screen, wherever it stood, and shows or hides others with it.</summary>
public class UIScaleToDevice : SceneComponent
{
    [Authored]
    protected Vector3 _initialPosition;

    [Authored]
    protected Vector3 _initialRotation;

    [Authored]
    protected Vector3 _initialLocalScale = Vector3.One;

    [Authored]
    protected List<ScreenRatioTransform> _screenRatioTransforms =
    [
        new() { _screenRatio = ScreenRatios.iPad_4_3 }, new() { _screenRatio = ScreenRatios.iPhone_3_2 },
        new() { _screenRatio = ScreenRatios.iPhone_16_9 }, new() { _screenRatio = ScreenRatios.ratio_16_10 },
    ];

    private Dictionary<ScreenRatios, ScreenRatioTransform> _screenRatioTransformsDictionary;

    public enum ScreenRatios
    {
        iPhone_16_9 = 0,
        ratio_16_10 = 1,
        iPhone_3_2 = 2,
        iPad_4_3 = 3,
    }

    public static ScreenRatios ScreenRatio => (GetScreenSize().X / GetScreenSize().Y) switch
    {
        >= 1.775f => ScreenRatios.iPhone_16_9,
        >= 1.599f => ScreenRatios.ratio_16_10,
        >= 1.5f => ScreenRatios.iPhone_3_2,
        _ => ScreenRatios.iPad_4_3,
    };

    public static Vector2 GetScreenSize() => new(Window.Width, Window.Height);

    public Vector3 GetCurrentScaleMultiplier()
    {
        var ratio = ScreenRatio;
        return _screenRatioTransforms.Find(entry => entry._screenRatio == ratio)?._scaleMultiplier ?? Vector3.One;
    }

    protected override void OnFirstFrame()
    {
        _screenRatioTransformsDictionary ??= _screenRatioTransforms.ConvertToScreenRatioTransformDictionnary();
        SetInitialValues();
        ResizeReposition();
        Toggle();
    }

    protected virtual void SetInitialValues()
        => (Transform.LocalScale, Transform.LocalPosition, Transform.LocalRotation) = (_initialLocalScale, _initialPosition, Quaternion.FromEuler(_initialRotation));

    protected virtual void ResizeReposition()
    {
        if (_screenRatioTransformsDictionary.TryGetValue(ScreenRatio, out var found))
        {
            Transform.LocalScale = Vector3.Scale(_initialLocalScale, found._scaleMultiplier);
            Transform.LocalPosition = _initialPosition + found._positionOffset;
            Transform.LocalRotation = Quaternion.FromEuler(_initialRotation + found._rotationOffset);
        }
    }

    protected virtual void Toggle()
    {
        if (_screenRatioTransformsDictionary.TryGetValue(ScreenRatio, out var found))
        {
            found._objectsToToggleOff.ForEach(static thing => thing.SetActive(false));
            found._objectsToToggleOn.ForEach(static thing => thing.SetActive(true));
        }
    }
}

public static class ListExtensions
{
    /// <summary>If a shape has two entries, the later one counts.</summary>
    public static Dictionary<UIScaleToDevice.ScreenRatios, ScreenRatioTransform> ConvertToScreenRatioTransformDictionnary(this List<ScreenRatioTransform> self)
    {
        var dictionary = new Dictionary<UIScaleToDevice.ScreenRatios, ScreenRatioTransform>();
        foreach (var entry in self)
        {
            dictionary[entry._screenRatio] = entry;
        }
        return dictionary;
    }
}
