using System.Collections.Generic;
using Engine.Objects;
using Engine.Screen.Controls;
using Roded.UI;
using Roded.UI.Navigation;

namespace Roded.Settings;

/// <summary>Leads the keys from row to row of the settings, also when one opens or closes.</summary>
public sealed class RodedSettingsNavigationLayout : NavigationLayout
{
    [Authored]
    private NavigationGroup[] _navigationGroups = [];

    [Authored]
    private Selectable _leftNavigationSelectable;

    [Authored]
    private Selectable _rightNavigationSelectable;

    private readonly List<NavigationGroup> _activeNavigationGroups = [];
    private List<ZUIExpandableLayoutElement> _expandleElements = [];

    public override void UpdateNavigationLinks()
    {
        _activeNavigationGroups.Clear();
        foreach (var group in _navigationGroups)
        {
            if (Alive(group) && group.SceneObject.ActiveSelf)
            {
                group.UpdateNavigationLinks();
                _activeNavigationGroups.Add(group);
            }
        }
        for (var i = 0; i < _activeNavigationGroups.Count; i++)
        {
            foreach (var control in _activeNavigationGroups[i].Selectables)
            {
                var links = control.Navigation;
                control.Navigation = links with
                {
                    Up = IfAlive(links.Up) ?? Nearest(control, i - 1),
                    Down = IfAlive(links.Down) ?? Nearest(control, i + 1),
                    Left = IfAlive(links.Left) ?? IfAlive(_leftNavigationSelectable),
                    Right = IfAlive(links.Right) ?? IfAlive(_rightNavigationSelectable),
                };
            }
        }
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        _expandleElements = GetComponentsInChildren<ZUIExpandableLayoutElement>(true);
        foreach (var element in _expandleElements)
        {
            element.Opened += UpdateNavigationLinks;
            element.Closed += UpdateNavigationLinks;
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        foreach (var element in _expandleElements)
        {
            element.Opened -= UpdateNavigationLinks;
            element.Closed -= UpdateNavigationLinks;
        }
    }

    [AliveOrNull]
    private Selectable Nearest(Selectable control, int group)
        => group >= 0 && group < _activeNavigationGroups.Count ? control.FindNearestSelectable(_activeNavigationGroups[group].Selectables) : null;
}
