using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Roded.Cameras;
using Roded.Types;

namespace Roded.UI.Utilities;

/// <summary>Shows, moves, turns and scales things by the shape of the screen.</summary>
public sealed class AspectRatioTransform : SceneComponent
{
    private const float AspectPrecision = 1000;

    [Authored]
    private bool _rescaleOnCreate = true;

    [Authored]
    private List<Transformer> _transformers = [];

    private int _previousAspectRatio;

    /// <summary>How far a screen is from one shape to another, 0 to 1; null when that is none of its business.</summary>
    public static float? GetRatio(Transformer.ClampMode mode, Vector2 aspectMin, Vector2 aspectMax, float aspect)
    {
        int min = ToInteger(aspectMin.X / aspectMin.Y), max = ToInteger(aspectMax.X / aspectMax.Y), current = ToInteger(aspect);
        var applies = mode switch
        {
            Transformer.ClampMode.AllAspects => true,
            Transformer.ClampMode.ClampToRange => current >= min && current < max,
            Transformer.ClampMode.ClampToMinOnly => current >= min,
            _ => current < max,
        };
        return !applies ? null : min == max ? 0 : Math.Clamp((current - min) / (float)(max - min), 0, 1);
    }

    public void Rescale()
    {
        if (_transformers.Count > 0 && CameraManager.Instance?.GUICamera is { } camera)
        {
            _previousAspectRatio = ToInteger(camera.Aspect);
            _transformers.ForEach(transformer => transformer.Apply(camera.Aspect));
        }
    }

    protected override void OnCreated()
    {
        if (_rescaleOnCreate)
        {
            Rescale();
        }
    }

    // A window can be pulled to another shape at any time.
    protected override void OnFrame()
    {
        if (_previousAspectRatio != 0 && CameraManager.Instance?.GUICamera is { } camera && ToInteger(camera.Aspect) != _previousAspectRatio)
        {
            Rescale();
        }
    }

    private static int ToInteger(float aspect) => (int)MathF.Floor(aspect * AspectPrecision);

    [Serializable]
    public sealed class Transformer
    {
        [Authored]
        private Vector2 _aspectMin;

        [Authored]
        private Vector2 _aspectMax;

        [Authored]
        private ClampMode _clampMode = ClampMode.ClampToRange;

        [Authored]
        private List<Activator> _activators = [];

        [Authored]
        private List<Transformable> _transformables = [];

        public enum ClampMode
        {
            AllAspects = 0,
            ClampToRange = 1,
            ClampToMinOnly = 2,
            ClampToMaxOnly = 3,
        }

        internal void Apply(float aspect)
        {
            if (GetRatio(_clampMode, _aspectMin, _aspectMax, aspect) is { } ratio)
            {
                _activators.ForEach(static activator => activator.Apply());
                _transformables.ForEach(transformable => transformable.Apply(ratio));
            }
        }
    }

    [Serializable]
    public sealed class Activator
    {
        [Authored]
        private SceneObject[] _roots = [];

        [Authored]
        private bool _isActive = true;

        internal void Apply()
        {
            foreach (var root in _roots)
            {
                if (Alive(root))
                {
                    root.SetActive(_isActive);
                }
            }
        }
    }

    [Serializable]
    public sealed class Transformable
    {
        [Authored]
        private Transform[] _roots = [];

        [Authored]
        private bool _scale;

        [Authored]
        private MinMaxFloat _scaleRange = new(1, 1);

        [Authored]
        private bool _splitAxes;

        [Authored]
        private Vector3 _scaleMin = Vector3.One;

        [Authored]
        private Vector3 _scaleMax = Vector3.One;

        [Authored]
        private bool _reposition;

        [Authored]
        private Vector3 _localPositionMin;

        [Authored]
        private Vector3 _localPositionMax;

        [Authored]
        private bool _rotate;

        [Authored]
        private Vector3 _localRotationMin;

        [Authored]
        private Vector3 _localRotationMax;

        internal void Apply(float ratio)
        {
            foreach (var root in _roots)
            {
                if (!Alive(root))
                {
                    continue;
                }
                if (_scale)
                {
                    root.LocalScale = Vector3.One * _scaleRange.Lerp(ratio);
                }
                else if (_splitAxes)
                {
                    root.LocalScale = Vector3.Lerp(_scaleMin, _scaleMax, ratio);
                }
                if (_reposition)
                {
                    root.LocalPosition = Vector3.Lerp(_localPositionMin, _localPositionMax, ratio);
                }
                if (_rotate)
                {
                    root.LocalEuler = Vector3.Lerp(_localRotationMin, _localRotationMax, ratio);
                }
            }
        }
    }
}
