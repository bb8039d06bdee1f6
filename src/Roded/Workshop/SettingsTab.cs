using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Objects;
using Engine.Screen;
using Engine.Screen.Controls;
using Engine.Screen.Pages;
using Roded.Debugging;
using Roded.Flow;
using Roded.Settings;
using Roded.UI;

namespace Roded.Workshop;

/// <summary>
/// The settings for grown-ups, without leaving the game. Their own page is loaded, but not drawn: whatever can be chosen and read there
/// can be here, too.
/// </summary>
public sealed class SettingsTab : SerializableTab, IAutoLayoutContent, IScrollableContent
{
    private const string Page = "SettingsPage";

    private readonly List<IContentElement> _elements = [];
    private readonly List<Selectable> _controls = [];
    private readonly List<ZUIText> _texts = [];
    private AssetHandle<Scene> _settingsScene;
    private SettingsView _settingsView;

    public override string ContentName => "Settings";

    public ScrollContentType ScrollContentType => ScrollContentType.None;

    public IReadOnlyList<IContentElement> Elements => _elements;

    public override void LoadElements(ContentParent parent)
    {
        if (IfAlive(FlowManager.Existing?.CurrentView) is SettingsView)
        {
            _elements.Add(new TextContentElement { Text = "You cannot open this tab while already in the Settings view.\nPlease close the Settings view to continue." });
        }
        else
        {
            _settingsScene = Scenes.LoadAsync(Page, LoadMode.Additive);
            _settingsScene.Completed += OnSceneLoaded;
            _elements.Add(new DrawnContentElement(DrawSettings));
        }
        _elements.ForEach(element => element.LoadElement(parent));
    }

    public override void UnloadElements()
    {
        if (_settingsScene?.Result is { } scene)
        {
            Scenes.UnloadAsync(scene);
        }
        (_settingsScene, _settingsView) = (null, null);
        _elements.ForEach(static element => element.UnloadElement());
        _elements.Clear();
    }

    private void OnSceneLoaded(AssetHandle<Scene> loaded)
    {
        if (loaded.Result is not { } scene)
        {
            return;
        }
        if (loaded != _settingsScene)
        {
            // The tab was left meanwhile.
            Scenes.UnloadAsync(scene);
            return;
        }
        _settingsView = scene.Roots.Select(static root => root.GetComponentInChildren<SettingsView>(true)).FirstOrDefault(Alive);
        if (!Alive(_settingsView))
        {
            return;
        }
        _settingsView.OnViewLoaded([]);
        _settingsView.GetComponentInChildren<DisplayDebugButtons>(true)?.ComponentEnabled = false;
        foreach (var canvas in _settingsView.GetComponentsInChildren<Canvas>(true))
        {
            canvas.ComponentEnabled = false;
        }
    }

    private void DrawSettings()
    {
        if (IfAlive(_settingsView)?.GetComponentInChildren<ScrollView>() is not { Content: { } rows })
        {
            return;
        }
        for (var i = 0; i < rows.ChildCount; i++)
        {
            DrawRow(rows.GetChild(i));
        }
    }

    private void DrawRow(Transform row)
    {
        _controls.Clear();
        _texts.Clear();
        row.SceneObject.GetComponentsInChildren(_controls);
        row.SceneObject.GetComponentsInChildren(_texts);
        Gui.BeginRow();
        foreach (var control in _controls)
        {
            // A switch has its word beside it.
            var text = control.GetComponentInChildren<ZUIText>() ?? control.Transform.Parent.SceneObject.GetComponentInChildren<ZUIText>();
            _texts.Remove(text);
            DrawControl(control, IfAlive(text)?.Text ?? control.SceneObject.Name);
        }
        Gui.EndRow();
        _texts.ForEach(static text => Gui.Label(text.Text));
    }

    private static void DrawControl(Selectable control, string text)
    {
        var isPressed = control is Toggle toggle ? Gui.Toggle(toggle.IsOn, text) != toggle.IsOn : Gui.Button(text);
        if (isPressed && control is ISubmitTarget target)
        {
            target.OnSubmitted();
        }
    }
}
