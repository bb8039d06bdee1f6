using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Objects;
using Roded.Debugging;

namespace Roded.Flow;

// How the first screen comes.
public sealed partial class FlowManager
{
    private OnViewDisplayed _onFinishLauching;
    private string _actionOnLaunch = "";
    private Dictionary<string, object> _actionParamOnLaunch;

    /// <summary>Whether the description has the view that the game begins with.</summary>
    internal bool HasInitialView => Views.ContainsKey(_initialViewKey);

    public void Initialize(string path, string overridePath, string initialViewKey)
    {
        if (!string.IsNullOrEmpty(path))
        {
            ReadDescription(path);
        }
        if (!string.IsNullOrEmpty(overridePath))
        {
            LoadOverrides(overridePath, Views, FlowActions);
        }
        if (!string.IsNullOrEmpty(initialViewKey))
        {
            _initialViewKey = initialViewKey;
        }
    }

    public void Launch()
    {
        if (_initialViewKey.Length == 0)
        {
            Devorni.LogError(ScriptName, "Cannot launch flow. m_InitialViewKey is null/empty. Was Initialize() called?");
            return;
        }
        DisplayFirst(_initialViewKey, null, LoadMode.Additive);
    }

    public void Launch(string path, string overridePath, string initialViewKey)
    {
        Initialize(path, overridePath, initialViewKey);
        DisplayFirst(initialViewKey, null, LoadMode.Additive);
    }

    public void LaunchWithAction(string path, string initialViewKey, bool clearViews = false, OnViewDisplayed onViewDisplayed = null,
        string action = "", Dictionary<string, object> parameters = null)
    {
        ReadDescription(path);
        (_onFinishLauching, _actionOnLaunch, _actionParamOnLaunch) = (onViewDisplayed, action, parameters);
        if (clearViews)
        {
            while (_viewStack.Count > 0)
            {
                PopView(true);
            }
            OverlayStack.Clear();
            if (Alive(_overlayInstance))
            {
                _overlayInstance.SetActive(false);
            }
        }
        DisplayFirst(initialViewKey, OnFinishLaunching, _currentLoadSceneMode);
    }

    /// <summary>Begins with the view of a scene that is open already, which is loaded again as a view.</summary>
    public void LaunchFromScene(Scene scene)
    {
        if (scene.Name == "Initialization")
        {
            Launch();
            return;
        }
        if (GetViewKeyForSceneName(Views, scene.Name) is not { } key)
        {
            // A scene for trying something out has no view of its own, and stays.
            return;
        }
        var meanwhile = Scenes.CreateEmpty("FlowManager");
        Scenes.UnloadAsync(scene).Completed += _ =>
        {
            Launch("", "", key);
            Scenes.UnloadAsync(meanwhile);
            Resources.ReleaseUnused();
        };
    }

    public void OnFinishLaunching()
    {
        var finished = _onFinishLauching;
        _onFinishLauching = null;
        finished?.Invoke();
        var (action, parameters) = (_actionOnLaunch, _actionParamOnLaunch);
        (_actionOnLaunch, _actionParamOnLaunch) = ("", null);
        if (!string.IsNullOrEmpty(action))
        {
            TriggerAction(action, parameters);
        }
    }

    public static string GetViewKeyForSceneName(Dictionary<string, ViewNode> views, string sceneName)
        => views.Values.FirstOrDefault(view => view.Name == sceneName)?.Key;

    private void ReadDescription(string path)
    {
        var data = Load(path);
        (Views, FlowActions) = (data.Views, data.FlowActions);
        _isTriggeringAction = _isLoading = false;
    }

    private void DisplayFirst(string viewKey, OnViewDisplayed onViewDisplayed, LoadMode mode)
    {
        if (!string.IsNullOrEmpty(viewKey) && Views.ContainsKey(viewKey))
        {
            _currentOnViewDisplayedDelegate = onViewDisplayed;
            StartRoutine(DisplayView(new ActionNode("", viewKey), [], onViewDisplayed, mode));
        }
    }
}
