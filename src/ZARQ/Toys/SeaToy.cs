using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Drawing;
using Engine.Frame;
using Engine.Land;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Engine.Screen.Controls;
using Roded.Touches;
using Roded.UI.Components;
using ZARQ.Worlds;

namespace ZARQ.Toys;

/// <summary>An animal leaps out of the sea at the place where the water is touched. Now and then one leaps without a touch.</summary>
public sealed class SeaToy : SceneComponent
{
    // In metres: an animal further away would be too small to see.
    private const float Reach = 130;
    private const float Shallow = 0.3f;

    // In metres: animals beyond this distance are enlarged, up to the factor below.
    private const float FullSizeAt = 17;
    private const float Largest = 3.5f;

    [Authored, Needed]
    private Terrain _land;

    /// <summary>One timeline for each animal. They leap along their own z axis.</summary>
    [Authored]
    private List<TimelinePlayer> _leaps = [];

    /// <summary>Seconds between two that leap by themselves: the fewest and the most.</summary>
    [Authored]
    private Vector2 _rest = new(6, 16);

    private float _wait;

    // The newest finger, until it is known what lies under it.
    private TouchEvent? _touch;

    protected override void OnEnabled() => TouchManager.Instance?.OnTouchBegan += OnTouched;

    protected override void OnDisabled() => TouchManager.Existing?.OnTouchBegan -= OnTouched;

    protected override void OnFrame()
    {
        if (GamePause.Holds(SceneObject))
        {
            _touch = null;
            return;
        }
        if (_touch is { } touch)
        {
            _touch = null;
            if (!IsOnButton(touch))
            {
                TryLeap(camera => camera.ScreenToRay(touch.Position));
            }
        }
        _wait -= Clock.Delta;
        if (_wait <= 0)
        {
            _wait = SharedRandom.Range(_rest.X, _rest.Y);
            TryLeap(static camera => camera.ViewportToRay(new Vector2(SharedRandom.Range(0.1f, 0.9f), SharedRandom.Range(0.45f, 0.8f))));
        }
    }

    private void OnTouched(TouchEvent touch) => _touch = touch;

    // A finger on a button doesn't mean the water behind it.
    private static bool IsOnButton(TouchEvent touch)
        => EventSystem.HasControlAt(touch.Position)
            || (TouchManager.Existing is { } touches && touches.PreviousTouchHits.TryGetValue(touch.FingerId, out var hits) && hits.Exists(static hit => Alive(IfAlive(hit.ColliderTransform)?.GetComponent<UIButton>())));

    private void TryLeap(Func<Camera, Ray> look)
    {
        var idle = _leaps.Where(static leap => !leap.IsPlaying).ToArray();
        if (idle.Length == 0 || Picture.MainCamera is not { } camera || FindWater(look(camera)) is not { } place)
        {
            return;
        }
        var leap = idle[SharedRandom.Range(0, idle.Length)];
        var side = SharedRandom.Range(0, 2) == 0 ? 90 : -90;
        leap.Transform.Position = place;
        leap.Transform.Rotation = Quaternion.FromEuler(0, camera.Transform.Euler.Y + side, 0);
        leap.Transform.LocalScale = Vector3.One * Math.Clamp(Vector3.Distance(camera.Transform.Position, place) / FullSizeAt, 1, Largest);
        leap.Play();
    }

    // Where the ray meets the water, unless something stands before it.
    private Vector3? FindWater(Ray ray)
    {
        var level = _land.Transform.Position.Y + _land.Landscape!.WaterLevel;
        var way = (level - ray.Origin.Y) / ray.Direction.Y;
        if (way is not (> 0 and < Reach) || Queries.Ray(ray, out _, way, LayerConstants.LayerMasks.TERRAIN | LayerConstants.LayerMasks.OBSTACLES))
        {
            return null;
        }
        var place = ray.At(way);
        return _land.HeightAt(place) < level - Shallow ? place : null;
    }
}
