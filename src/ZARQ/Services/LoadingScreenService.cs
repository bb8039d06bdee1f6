using System;
using System.Collections;
using System.Collections.Generic;
using Engine;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;
using Roded.Flow;
using Roded.Touches;
using ZARQ.Flow;
using ZARQ.GameScene;

namespace ZARQ.Services.Core;

/// <summary>A loading screen that comes from the game's assets.</summary>
internal sealed class LoadingScreenAsset(string key)
{
    public readonly AssetReference m_LoadingAssetReference = new() { Key = key };
    public AssetHandle<SceneObject> m_LoadingScreenHandle;
    public LoadingScreen m_LoadingScreenInstance;
}

/// <summary>Covers the change from one place to another: shows a loading screen, does the work behind it, and hides it again.</summary>
public class LoadingScreenService : IService
{
    public const string DEFAULT_LOADING_SCREEN = BONE_SWIPE_LOADING_SCREEN;
    public const string BONE_SWIPE_LOADING_SCREEN = "BoneSwipeLoadingScreen";
    public const string WHITE_LOADING_SCREEN = "WhiteLoadingScreen";
    public const string SCREEN_SHOT_LOADING_SCREEN = "ScreenShotLoadingScreen";
    public const string WAVE_SWIPE_LOADING_SCREEN = "WaveSwipeLoadingScreen";
    public const float LOADING_DEPTH = -900;

    public static readonly List<string> MINIGAME_PAYOFF_LOADING_SCREENS = ["SleepScreen1", "SleepScreen2", "SleepScreen3"];

    private LoadingScreenAsset m_CurrentLoadingScreenAsset;
    private LoadingScreenAsset m_DefaultLoadingScreenAsset;
    private LoadingScreenRequest _request;
    private Action m_OnLoadingScreenPrepared;
    private Action m_OnLoadingScreenHidden;
    private int m_NextMinigamePayoff;
    private double m_StartInstantiateTime;

    /// <summary>Raised when the screen is hidden next; then all handlers are removed.</summary>
    public event Action LoadingScreenHidden { add => Handlers.AddOnce(ref m_OnLoadingScreenHidden, value); remove => m_OnLoadingScreenHidden -= value; }

    [AliveOrNull]
    public LoadingScreen CurrentLoadingScreen => IfAlive(m_CurrentLoadingScreenAsset?.m_LoadingScreenInstance);

    public bool IsCurrentLoadingScreenDefault => m_CurrentLoadingScreenAsset?.m_LoadingAssetReference.Key == DEFAULT_LOADING_SCREEN;

    public bool IsLoadingScreenShowingOrShown => CurrentLoadingScreen is AnimationLoadingScreen { IsShowingOrShown: true };

    public bool IsFlowActionPending => _request is { IsFlowActionPending: true };

    // From the wish for a screen until the picture is free again, whichever screen that was.
    private bool IsCovering => _request is { State: LoadingScreenState.Loading or LoadingScreenState.Returning }
        || CurrentLoadingScreen is { SceneObject.ActiveInHierarchy: true } and ({ IsBusy: true } or AnimationLoadingScreen { IsShowingOrShown: true });

    private bool IsReturning => _request is { State: LoadingScreenState.Returning };

    public eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.Loading;

    public void Initialize() => Load(DEFAULT_LOADING_SCREEN, makeDefault: true);

    public void PrepareLoadingScreen(string key = DEFAULT_LOADING_SCREEN, Action onPrepared = null)
    {
        // Callers that still wait for another screen are told together with this one.
        m_OnLoadingScreenPrepared += onPrepared;
        if (key == BONE_SWIPE_LOADING_SCREEN)
        {
            ResetToDefaultLoadingScreen();
        }
        if (IsPrepared(key))
        {
            TellPrepared();
        }
        else
        {
            Load(key, makeDefault: false);
        }
    }

    public void ShowLoadingScreen(string key = DEFAULT_LOADING_SCREEN, Action onShown = null, string flowAction = null, Dictionary<string, object> flowParameters = null)
    {
        _request = new LoadingScreenRequest(flowAction, flowParameters, onShown, _request);
        SetTouches(false);
        if (!IsPrepared(key))
        {
            PrepareLoadingScreen(key);
        }
        else if (CurrentLoadingScreen is { } || m_CurrentLoadingScreenAsset.m_LoadingScreenHandle is { IsDone: false })
        {
            ShowPrepared();
        }
        else
        {
            EngineLog.Error($"ERROR: Loading screen {key} is prepared but not loaded in {Clock.RealTime - m_StartInstantiateTime} seconds");
            SetTouches(true);
            OnShown();
        }
    }

    public void HideLoadingScreen(Action onHidden = null)
    {
        if (CurrentLoadingScreen is not { } screen)
        {
            // Without a screen there is no later moment, so the handlers are called now.
            TellHidden();
            // A screen that is still loading is hidden as soon as it has been shown.
            _request?.HidesWhenShown = _request.State == LoadingScreenState.Loading;
            onHidden?.Invoke();
            return;
        }
        m_OnLoadingScreenHidden += onHidden;
        if (screen is not AnimationLoadingScreen animated || animated is { IsShown: true, IsBusy: false })
        {
            ZARQFlowManager.ReleaseUnusedAssets();
            var hiding = m_CurrentLoadingScreenAsset;
            screen.Hide(() => OnHidden(hiding));
        }
        else if (animated.IsShowingOrShown || animated.IsBusy)
        {
            if (_request is { State: LoadingScreenState.Returning, IsAwaited: false })
            {
                // The screen has not even come back yet, and nobody waits for it.
                _request = null;
            }
            _request?.HidesWhenShown = true;
        }
        else
        {
            OnHidden(m_CurrentLoadingScreenAsset);
        }
    }

    public void TriggerMinigamePayoff(string flowAction, Dictionary<string, object> flowParameters = null)
    {
        var key = MINIGAME_PAYOFF_LOADING_SCREENS[m_NextMinigamePayoff];
        m_NextMinigamePayoff = (m_NextMinigamePayoff + 1) % MINIGAME_PAYOFF_LOADING_SCREENS.Count;
        ShowLoadingScreen(key, null, flowAction, flowParameters);
    }

    public void Dispose()
    {
        if (m_CurrentLoadingScreenAsset != m_DefaultLoadingScreenAsset)
        {
            Release(m_CurrentLoadingScreenAsset);
        }
        Release(m_DefaultLoadingScreenAsset);
        m_CurrentLoadingScreenAsset = m_DefaultLoadingScreenAsset = null;
        _request = null;
        m_OnLoadingScreenPrepared = m_OnLoadingScreenHidden = null;
    }

    private bool IsPrepared(string key)
        => m_CurrentLoadingScreenAsset is { } current && current.m_LoadingAssetReference.Key == key
            && (current.m_LoadingScreenHandle is { IsValid: true } || Alive(current.m_LoadingScreenInstance));

    private void Load(string key, bool makeDefault)
    {
        Retire(m_CurrentLoadingScreenAsset);
        var loaded = m_CurrentLoadingScreenAsset = new LoadingScreenAsset(key);
        if (makeDefault)
        {
            m_DefaultLoadingScreenAsset = loaded;
        }
        m_StartInstantiateTime = Clock.RealTime;
        loaded.m_LoadingScreenHandle = loaded.m_LoadingAssetReference.InstantiateAsync();
        loaded.m_LoadingScreenHandle.Completed += handle => OnLoaded(loaded, handle);
    }

    private void OnLoaded(LoadingScreenAsset loaded, AssetHandle<SceneObject> handle)
    {
        if (Alive(handle.Result))
        {
            loaded.m_LoadingScreenInstance = handle.Result.GetComponent<LoadingScreen>();
            var place = handle.Result.Transform;
            if (FlowManager.Existing is { } flow)
            {
                place.SetParent(flow.Transform, keepWorldPose: false);
            }
            place.LocalPosition = new Vector3(0, 0, LOADING_DEPTH);
        }
        if (loaded == m_CurrentLoadingScreenAsset)
        {
            TellPrepared();
        }
    }

    private void TellPrepared()
    {
        var prepared = m_OnLoadingScreenPrepared;
        m_OnLoadingScreenPrepared = null;
        Guard.Raise(prepared);
        ShowPrepared();
    }

    private void ShowPrepared()
    {
        // The request may have been dealt with since the screen was asked for.
        if (_request is { State: LoadingScreenState.Loading } && m_CurrentLoadingScreenAsset?.m_LoadingScreenHandle is not { IsDone: false })
        {
            Show();
        }
    }

    // Another screen has come in its place, so it must not stay over the picture. One that is coming or going tells when it is done.
    private void Retire(LoadingScreenAsset screen)
    {
        if (screen?.m_LoadingScreenInstance is { } shown && Alive(shown) && shown is AnimationLoadingScreen { IsShown: true } or { IsBusy: true })
        {
            if (!shown.IsBusy)
            {
                shown.Hide(() =>
                {
                    if (screen == m_CurrentLoadingScreenAsset)
                    {
                        OnHidden(screen);
                    }
                    else
                    {
                        Retire(screen);
                    }
                });
            }
        }
        else if (screen != m_DefaultLoadingScreenAsset)
        {
            Release(screen);
        }
    }

    private static void Release(LoadingScreenAsset screen)
    {
        if (screen?.m_LoadingScreenHandle is { IsValid: true } handle)
        {
            handle.Release();
        }
        if (screen is not null)
        {
            screen.m_LoadingScreenInstance = null;
        }
    }

    private void ResetToDefaultLoadingScreen()
    {
        if (m_CurrentLoadingScreenAsset is not null && m_CurrentLoadingScreenAsset != m_DefaultLoadingScreenAsset)
        {
            Release(m_CurrentLoadingScreenAsset);
            m_CurrentLoadingScreenAsset = null;
        }
        m_CurrentLoadingScreenAsset ??= m_DefaultLoadingScreenAsset;
    }

    private void Show()
    {
        if (CurrentLoadingScreen is not { } screen)
        {
            // The change must happen all the same, and the game be touched again.
            EngineLog.Error("No loading screen prepared");
            SetTouches(true);
            OnShown();
        }
        else if (screen is not AnimationLoadingScreen { IsShown: true } shown)
        {
            var showing = m_CurrentLoadingScreenAsset;
            _request.State = LoadingScreenState.Showing;
            screen.Show(() => OnShown(showing), null);
        }
        else if (!shown.IsBusy)
        {
            OnShown();
        }
        else
        {
            (_request.State, _request.HidesWhenShown) = (LoadingScreenState.Returning, false);
        }
    }

    private void OnShown(LoadingScreenAsset screen)
    {
        if (screen == m_CurrentLoadingScreenAsset)
        {
            OnShown();
        }
        else
        {
            Retire(screen);
        }
    }

    private void OnShown()
    {
        if (_request is not { } request)
        {
            return;
        }
        request.State = LoadingScreenState.Shown;
        if (request.IsFlowActionPending && FlowManager.Instance is { IsBusy: true } flow)
        {
            // A busy flow would drop the action, and no other view would come and take the loading screen away.
            flow.StartRoutine(GoWhenFree(flow, request));
        }
        else if (request.IsFlowActionPending)
        {
            Go(request);
        }
        request.TellShown();
        if (request.HidesWhenShown && !request.IsFlowActionPending)
        {
            request.HidesWhenShown = false;
            HideLoadingScreen();
        }
    }

    private static void Go(LoadingScreenRequest request)
    {
        var (action, parameters) = request.TakeFlowAction();
        if (action == FlowConstants.FlowActions.GO_TO_WORLD_MAP && BenchmarkService.IsLowTierDevice && parameters?.GetValueOrDefault(FlowConstants.FlowParameters.SANDBOX_VIEW) is View view && Alive(view)
            && FlowManager.Instance.HasAction(action) && Locator.Get<SandboxAreaService>() is { } areas)
        {
            // The map takes the town's place in the memory.
            areas.UnloadAllAreas(() => FlowManager.Instance.TriggerAction(action, parameters));
            return;
        }
        // If the flow refuses the action, no other view will come and take the loading screen away.
        request.HidesWhenShown |= !FlowManager.Instance.TriggerAction(action, parameters) && !FlowManager.Instance.IsBusy;
    }

    private IEnumerator GoWhenFree(FlowManager flow, LoadingScreenRequest request)
    {
        while (flow.IsBusy)
        {
            yield return null;
        }
        if (request == _request)
        {
            OnShown();
        }
    }

    private void OnHidden(LoadingScreenAsset screen)
    {
        if (screen != m_CurrentLoadingScreenAsset)
        {
            Retire(screen);
            TellHidden();
            return;
        }
        if (!IsReturning)
        {
            ResetToDefaultLoadingScreen();
        }
        SetTouches(true);
        TellHidden();
        if (IsReturning)
        {
            SetTouches(false);
            Show();
        }
    }

    private void TellHidden()
    {
        var hidden = m_OnLoadingScreenHidden;
        m_OnLoadingScreenHidden = null;
        Guard.Raise(hidden);
    }

    private void SetTouches(bool isOn)
    {
        if (isOn)
        {
            TouchManager.Existing?.TouchesOff.GiveBack(this);
        }
        else
        {
            TouchManager.Existing?.TouchesOff.TakeWhile(this, () => IsCovering);
        }
    }
}
