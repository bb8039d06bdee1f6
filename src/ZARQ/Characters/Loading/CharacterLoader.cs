using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Services;
using ZARQ.UI;

namespace ZARQ.Characters;

/// <summary>Brings the forms of one pup into the world, and takes them out again.</summary>
public sealed class CharacterLoader(CharacterGroup characterGroup, Vector3? spawnPositionOverride = null, Vector3? spawnRotationOverride = null) : IDisposable
{
    private readonly List<AssetHandle<SceneObject>> m_Handles = [];
    private Character m_CharacterOnFoot;
    private Character m_CharacterInVehicle;
    private bool m_IsShowingLoadingIcon;
    private Action<CharacterLoader> m_OnAssetsLoaded;

    /// <summary>All that was started is there, or never will be.</summary>
    public event Action<CharacterLoader> OnAssetsLoaded { add => Handlers.AddOnce(ref m_OnAssetsLoaded, value); remove => m_OnAssetsLoaded -= value; }

    public CharacterGroup CharacterGroup { get; } = characterGroup;

    [AliveOrNull]
    public Character CharacterOnFoot => IfAlive(m_CharacterOnFoot);

    [AliveOrNull]
    public Character CharacterInVehicle => IfAlive(m_CharacterInVehicle);

    public bool OnFootLoaded { get; private set; }

    public bool InVehicleLoaded { get; private set; }

    public Vector3? SpawnPositionOverride { get; } = spawnPositionOverride;

    public Vector3? SpawnRotationOverride { get; } = spawnRotationOverride;

    public void LoadAssets(bool showLoadingIcon)
    {
        if (HasStartedLoading())
        {
            return;
        }
        if (CharacterGroup.LoadOnFootID)
        {
            OnFootLoaded = true;
            m_Handles.Add(CharacterGroup.OnFootReference.InstantiateAsync());
        }
        if (CharacterGroup.LoadInVehicle)
        {
            InVehicleLoaded = true;
            m_Handles.Add(CharacterGroup.InVehicleReference.InstantiateAsync());
        }
        m_Handles.ForEach(handle => handle.Completed += OnInstanceLoaded);
        m_IsShowingLoadingIcon = showLoadingIcon;
        if (showLoadingIcon)
        {
            LoadingIcon?.Show(false);
        }
    }

    public bool HasStartedLoading() => m_Handles.Count > 0;

    /// <summary>Everything that was started has ended, and at least one form is there.</summary>
    public bool HasLoaded() => HasFinishedLoading() && (Alive(m_CharacterOnFoot) || Alive(m_CharacterInVehicle));

    /// <summary>Also when a form could not be loaded: the others must not wait for it.</summary>
    public bool HasFinishedLoading() => HasStartedLoading() && m_Handles.TrueForAll(static handle => handle.IsDone);

    public void UnloadAssets(bool cleanUpCharacter)
    {
        Unload(ref m_CharacterOnFoot, cleanUpCharacter);
        Unload(ref m_CharacterInVehicle, cleanUpCharacter);
        OnFootLoaded = InVehicleLoaded = false;
        m_Handles.ForEach(static handle => handle.Release());
        m_Handles.Clear();
        HideLoadingIcon();
    }

    public void Dispose()
    {
        m_OnAssetsLoaded = null;
        UnloadAssets(true);
    }

    [AliveOrNull]
    private static UIHandler LoadingIcon => Locator.Get<UIService>()?.GetUIHandler(eUIHandlerType.LOADING_ICON);

    private void OnInstanceLoaded(AssetHandle<SceneObject> handle)
    {
        if (Alive(handle.Result) && handle.Result.GetComponent<Character>() is { } character)
        {
            if (character.IsOnFoot)
            {
                m_CharacterOnFoot = character;
            }
            else
            {
                m_CharacterInVehicle = character;
            }
            character.SceneObject.Name = character.CharacterID.ToString();
            character.Transform.Position = SpawnPositionOverride ?? character.Transform.Position;
            character.Transform.Euler = SpawnRotationOverride ?? character.Transform.Euler;
            // The pup stays hidden until its place in the world is known.
            character.SceneObject.SetActive(false);
        }
        if (!HasFinishedLoading())
        {
            return;
        }
        CharacterOnFoot?.SceneObject.SetActive(true);
        CharacterInVehicle?.SceneObject.SetActive(true);
        Guard.Raise(m_OnAssetsLoaded, this);
        HideLoadingIcon();
    }

    private void HideLoadingIcon()
    {
        if (m_IsShowingLoadingIcon)
        {
            m_IsShowingLoadingIcon = false;
            LoadingIcon?.Hide(false);
        }
    }

    private static void Unload(ref Character character, bool cleanUp)
    {
        if (Alive(character))
        {
            if (cleanUp)
            {
                character.Dispose();
            }
            Destroy(character.SceneObject);
        }
        character = null;
    }
}
