using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Services;

namespace Roded.UI.Components;

/// <summary>Keeps others off the place where its collider stands, as long as it is there.</summary>
public sealed class SafeAreaScreenSpaceReservation : SceneComponent, IScreenSpaceReservation
{
    /// <summary>No two may have the same.</summary>
    [Authored]
    private string _id = "";

    [Authored]
    private Collider _collider;

    private Rect? _areaRect;

    /// <summary>The area as it was when it was first read.</summary>
    public Rect Area => Alive(_collider) ? _areaRect ??= Rect.FromCorners(_collider.Bounds.Min, _collider.Bounds.Max) : default;

    public string ID => _id;

    protected override void OnEnabled()
    {
        if (CoreServices.TryGet<IUIService>(out var service))
        {
            service.Add(this);
        }
    }

    protected override void OnDisabled()
    {
        if (CoreServices.TryGet<IUIService>(out var service))
        {
            service.Remove(this);
        }
    }
}
