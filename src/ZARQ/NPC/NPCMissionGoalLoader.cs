using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Objects;
using Roded.Debugging;
using ZARQ.Entity;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.WorldObjects;
using ZARQ.Worlds;

namespace ZARQ.NPC;

/// <summary>Loads the things that residents miss: those that lie in an area with the area, and the one that is searched at any time.</summary>
[Serializable]
public sealed class NPCMissionGoalLoader
{
    private const string Tag = "NPC Mission";

    [Authored]
    private NPCGoalReferences _npcGoalReferences = new();

    private readonly Dictionary<Location, List<WorldObjectHandle>> _goalsInScenes = [];
    private WorldObjectHandle _currentMissionGoal;
    private NPCMissionService _parentService;

    public void Initialize(NPCMissionService parentService)
    {
        _parentService = parentService;
        GameEventDispatcher.AddEventHandler<NPCMissionGameEvent>(OnMissionEvent);
        if (Locator.Get<SandboxAreaService>() is { } areas)
        {
            areas.AreaStartLoading += OnAreaStartLoading;
        }
    }

    public void Dispose()
    {
        _currentMissionGoal?.Dispose();
        _currentMissionGoal = null;
        GameEventDispatcher.RemoveEventHandler<NPCMissionGameEvent>(OnMissionEvent);
        if (Locator.Get<SandboxAreaService>() is { } areas)
        {
            areas.AreaStartLoading -= OnAreaStartLoading;
        }
        _parentService = null;
        foreach (var handle in _goalsInScenes.Values.SelectMany(static handles => handles))
        {
            handle.Dispose();
        }
        _goalsInScenes.Clear();
    }

    /// <summary>Removes the thing that was searched. Things that belong to a loaded area stay.</summary>
    public void UnloadWO(eNPCMissionGoalType goalType)
    {
        if (_currentMissionGoal is null || _currentMissionGoal.GoalType != goalType)
        {
            return;
        }
        if (GetGoalAlreadyInScene(goalType) is null)
        {
            _currentMissionGoal.Dispose();
        }
        else
        {
            _currentMissionGoal = null;
        }
    }

    /// <summary>Removes the things of an area that is unloaded, except for the one that is searched.</summary>
    public void OnAreaUnload(Location location)
    {
        if (_goalsInScenes.Remove(location, out var handles))
        {
            handles.FindAll(handle => handle != _currentMissionGoal).ForEach(static handle => handle.Dispose());
        }
    }

    private void OnMissionEvent(NPCMissionGameEvent mission)
    {
        if (mission.GameEventType == NPCMissionGameEvent.eGameEventType.MISSION_BRIEFING_STARTED && Alive(_parentService))
        {
            LoadCurrentGoal();
        }
    }

    private WorldObjectHandle GetGoalAlreadyInScene(eNPCMissionGoalType goalType)
        => _goalsInScenes.Values.Select(handles => handles.Find(handle => handle.GoalType == goalType)).FirstOrDefault(static handle => handle is not null);

    /// <summary>Brings the thing that is searched now.</summary>
    public void LoadCurrentGoal()
    {
        var goalType = _parentService.CurrentMissionGoal;
        if (Alive(_currentMissionGoal?.WOInstance))
        {
            // A goal that was given up stays as long as it can be seen, and nobody may have turned away from it.
            if (_currentMissionGoal.WOInstance.GetController<NPCMissionGoalController>() is not { IsVisible: false })
            {
                Devorni.LogErrorFormat(Tag, "Previous mission goal {0} not cleaned up yet", _currentMissionGoal.GoalType);
            }
            _currentMissionGoal.Dispose();
        }
        if (GetGoalAlreadyInScene(goalType) is { } handle)
        {
            _currentMissionGoal = handle;
            return;
        }
        _currentMissionGoal ??= new WorldObjectHandle();
        _currentMissionGoal.InstantiateWO(goalType, _parentService.Transform, _npcGoalReferences.Get(goalType));
    }

    private void OnAreaStartLoading(Location location)
    {
        if (_goalsInScenes.ContainsKey(location))
        {
            Devorni.LogError(Tag, "Area already loaded!");
            return;
        }
        if (Locator.Get<LocationService>()?.GetALLNPCGoalDefaults(location) is not { Count: > 0 } records)
        {
            return;
        }
        _goalsInScenes[location] = records.Cast<NPCMissionEntityData>().Select(static record => record.MissionGoalType).ToList().ConvertAll(goalType
            => _currentMissionGoal is { } current && current.GoalType == goalType && Alive(current.WOInstance)
                ? current
                : new WorldObjectHandle(goalType, _parentService.Transform, _npcGoalReferences.Get(goalType)));
    }

    /// <summary>One thing, from the moment that somebody wants it until it is gone again.</summary>
    public sealed class WorldObjectHandle
    {
        private Transform _parent;
        private AssetReference _assetReference;
        private AssetHandle<SceneObject> _making;

        public WorldObjectHandle()
        {
        }

        public WorldObjectHandle(eNPCMissionGoalType goalType, Transform parent, AssetReference assetReference) => InstantiateWO(goalType, parent, assetReference);

        public WorldObject WOInstance { get; private set; }

        public eNPCMissionGoalType GoalType { get; private set; }

        public void InstantiateWO(eNPCMissionGoalType goalType, Transform parent, AssetReference assetReference)
        {
            (GoalType, _parent) = (goalType, parent);
            if (assetReference is null)
            {
                return;
            }
            if (_assetReference != assetReference || assetReference.Handle is not { IsDone: true })
            {
                _assetReference = assetReference;
                var loading = assetReference.LoadAsync<SceneObject>();
                loading.Completed += _ => OnAssetLoaded(assetReference);
            }
            else
            {
                OnAssetLoaded(assetReference);
            }
        }

        public void Dispose()
        {
            DestroyInstance();
            _assetReference?.Release();
            (_parent, _assetReference, _making) = (null, null, null);
            GoalType = eNPCMissionGoalType.NONE;
        }

        private void OnAssetLoaded(AssetReference loaded)
        {
            if (_assetReference != loaded)
            {
                return;
            }
            if (!Alive(_parent))
            {
                Dispose();
                return;
            }
            _making = loaded.InstantiateAsync(_parent);
            _making.Completed += OnAssetInstantiated;
        }

        private void OnAssetInstantiated(AssetHandle<SceneObject> made)
        {
            if (made != _making)
            {
                // The request was cancelled while the thing was loading.
                Destroy(IfAlive(made.Result));
                return;
            }
            DestroyInstance();
            if (IfAlive(made.Result)?.GetComponent<WorldObject>() is { } thing)
            {
                WOInstance = thing;
                thing.Transform.SetParent(_parent);
                thing.TryInitialize();
            }
            (_parent, _making) = (null, null);
        }

        private void DestroyInstance()
        {
            if (Alive(WOInstance))
            {
                WOInstance.Dispose();
                Destroy(WOInstance.SceneObject);
            }
            WOInstance = null;
        }
    }
}
