using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Device;
using Engine.Frame;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Pages;

namespace Roded.Gameplay.Tracks.Navigation;

/// <summary>
/// Sends vehicles to places by the shortest way, and says where they will be. It lets probes drive ahead: one into each way, all equally
/// fast.
/// </summary>
public class NavigationManager : DeveloperPage
{
    private const string PlaceTag = "PointOfInterest";

    // Seconds that a probe gets for each step when everything is found out at once.
    private const float OneFrameStep = 0.02f;

    // After this number of rounds there is no way: a probe can go round in a ring for ever.
    private const int MostRounds = 20_000;

    private static NavigationManager s_instance;

    /// <summary>Raised with the place that a vehicle will reach.</summary>
    public event Action<Vector3> OnPointOnTrackFound;

    /// <summary>For developers: shown on each probe while <see cref="IsOneFrameMode"/> is off.</summary>
    public SceneObject ProbeDebugVisualPrefab;

    /// <summary>Adds all objects with the tag "PointOfInterest" to the list.</summary>
    public bool AutoFillPointOfInterestList = true;

    public List<PointOfInterest> PointOfInterest = [];

    /// <summary>Metres a second.</summary>
    public float SearchVelocity = 10;

    [Authored]
    private bool _isOneFrameMode;

    public static bool IsInstanceNull => !Alive(s_instance);

    /// <summary>The last one that was made, or null.</summary>
    [AliveOrNull]
    public static NavigationManager Instance => IfAlive(s_instance);

    /// <summary>A search ends within the call; otherwise the probes take one step in each frame.</summary>
    public bool IsOneFrameMode
    {
        get => _isOneFrameMode;
        set => _isOneFrameMode = value;
    }

    /// <summary>The vehicle of the current or last search.</summary>
    [AliveOrNull]
    public VehicleBase CurrentVehicle { get; private set; }

    public List<Probe> ActiveProbes { get; } = [];

    public bool HasFoundBestRoute { get; private set; }

    /// <summary>The last way that was found: the ids of its paths after the one where it began.</summary>
    public List<string> DestinationPathIds { get; set; } = [];

    /// <summary>Sends a vehicle to a place by the shortest way.</summary>
    public void SearchBestPath(string pointOfInterestName, VehicleBase vehicle) => Search(FindPointOfInterest(pointOfInterestName), null, vehicle);

    /// <param name="intersection">A place through whose path it must come.</param>
    public void SearchBestPath(string destination, string intersection, VehicleBase vehicle)
    {
        if (destination == intersection)
        {
            SearchBestPath(destination, vehicle);
        }
        else if (FindPointOfInterest(intersection) is { } between)
        {
            Search(FindPointOfInterest(destination), between.Path, vehicle);
        }
    }

    /// <summary>Asks where a vehicle will be so many metres from here. <see cref="OnPointOnTrackFound"/> has the answer.</summary>
    public void FindPositionFromVehicle(VehicleBase vehicle, float distance)
    {
        (CurrentVehicle, HasFoundBestRoute) = (vehicle, false);
        SpawnDistanceProbe(vehicle, distance);
        UpdateAllProbes();
    }

    /// <returns>Null when there is no other of this kind.</returns>
    [AliveOrNull]
    public PointOfInterest GetRandomPointOfInterest(string poiToIgnore, PointOfInterestType type)
    {
        var others = PointOfInterest.FindAll(place => Alive(place) && type is not null && place.PointOfInterestType == type && place.SceneObject.Name != poiToIgnore);
        return others.Count == 0 ? null : others[SharedRandom.Range(0, others.Count)];
    }

    [AliveOrNull]
    public PointOfInterest FindPointOfInterest(string pointOfInterestName) => PointOfInterest.Find(place => Alive(place) && place.SceneObject.Name == pointOfInterestName);

    public NavigationProbe SpawnNavigationProbe(PointOfInterest pointOfInterest, VehicleBase vehicle, TrackPath origin, TrackPath include)
    {
        var probe = CreateProbe<NavigationProbe>(vehicle, origin);
        (probe.PointOfInterest, probe.PathToInclude, probe.Include) = (pointOfInterest, origin, include);
        probe.OnTargetReached += OnBestRouteFound;
        ActiveProbes.Add(probe);
        return probe;
    }

    public DistanceProbe SpawnDistanceProbe(VehicleBase vehicle, float targetDistance)
    {
        var probe = CreateProbe<DistanceProbe>(vehicle, vehicle.CurrentTrackPath);
        probe.TargetDistance = targetDistance;
        // Without the path on which the vehicle stands, as the probe adds that itself.
        probe.SetDestinationPathIds([.. vehicle.DestinationPathIds.SkipWhile(id => id == vehicle.CurrentTrackPath?.ID)]);
        probe.OnDistanceReached += OnDistanceReached;
        ActiveProbes.Add(probe);
        return probe;
    }

    public T CreateProbe<T>(VehicleBase vehicle, TrackPath track) where T : Probe
    {
        var probe = new SceneObject("").AddComponent<T>();
        if (!IsOneFrameMode && Alive(ProbeDebugVisualPrefab))
        {
            Instantiate(ProbeDebugVisualPrefab, probe.Transform).Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        }
        probe.SearchVelocity = SearchVelocity;
        probe.Begin(vehicle, track);
        return probe;
    }

    public void ClearAllProbes()
    {
        ActiveProbes.ForEach(static probe => Destroy(IfAlive(probe)?.SceneObject));
        ActiveProbes.Clear();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        s_instance = this;
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        if (AutoFillPointOfInterestList)
        {
            PointOfInterest = Scenes.FindComponents<PointOfInterest>().FindAll(static place => place.SceneObject.Tag == PlaceTag);
        }
    }

    protected override void OnDestroyed()
    {
        ClearAllProbes();
        if (s_instance == this)
        {
            s_instance = null;
        }
        base.OnDestroyed();
    }

    protected override void OnGui()
    {
        if (BuildInfo.IsDevelopmentBuild && !IsOneFrameMode && Gui.Button(new Rect(Window.Width - 150, 100, 150, 50), "Clear"))
        {
            ClearAllProbes();
        }
    }

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Forget() => s_instance = null;

    private void Search(PointOfInterest destination, TrackPath include, VehicleBase vehicle)
    {
        if (!Alive(destination) || vehicle.CurrentTrackPath is not { } origin)
        {
            return;
        }
        (CurrentVehicle, HasFoundBestRoute) = (vehicle, false);
        SpawnNavigationProbe(destination, vehicle, origin, include);
        UpdateAllProbes();
    }

    private void UpdateAllProbes()
    {
        for (var round = 0; IsOneFrameMode && !HasFoundBestRoute; round++)
        {
            if (round == MostRounds || ActiveProbes.TrueForAll(static probe => probe.CurrentTrackPath is null))
            {
                // There is no way, and the vehicle keeps the one that it has.
                ClearAllProbes();
                return;
            }
            // Probes that are made during this round take their first step in it.
            for (var i = 0; i < ActiveProbes.Count && !HasFoundBestRoute; i++)
            {
                ActiveProbes[i].UpdateProbe(OneFrameStep);
            }
        }
    }

    private void OnBestRouteFound(NavigationProbe probe)
    {
        probe.OnTargetReached -= OnBestRouteFound;
        List<string> route = [.. probe.VisitedTrackIds];
        if (!IsOneFrameMode)
        {
            route.ForEach(static id => EngineLog.Info(id));
        }
        if (CurrentVehicle is { } vehicle)
        {
            vehicle.ClearDestinationPathIds();
            vehicle.SetDestinationPathIds(route);
        }
        (DestinationPathIds, HasFoundBestRoute) = (route, true);
        ClearAllProbes();
    }

    private void OnDistanceReached(DistanceProbe probe)
    {
        probe.OnDistanceReached -= OnDistanceReached;
        OnPointOnTrackFound?.Invoke(probe.Transform.Position);
        HasFoundBestRoute = true;
        ClearAllProbes();
    }
}
