/*
 * Switches off layout components once the canvas reports a completed layout, so that they take no
 * part in later ones. OnCreated finds or adds the CanvasElementEvents that OnEnabled listens to,
 * and each completion runs Finish for four kinds of component. Nothing here switches them on again
 * by itself; SetBehavioursEnabled is public and can do so for a caller.
 */
using System;
using Engine.Objects;
using Engine.Screen;
using Engine.Screen.Layout;
using Roded.Extensions;
using Roded.UI.Utilities;

namespace Roded.UI;

/// <summary>
/// Each kind is one bit, so they add up: 4 + 16 = 20 picks ContentSizeFitter and LayoutGroup and
/// leaves LayoutElement alone. Default has all these bits set.
/// </summary>
[Flags]
public enum LayoutComponentMask
{
    AspectRatioFitter = 1,
    CanvasScalar = 2,
    ContentSizeFitter = 4,
    LayoutElement = 8,
    LayoutGroup = 16,
    Default = int.MaxValue,
}

/// <summary>Lets a screen that never moves be laid out once only.</summary>
public sealed class LayoutFinalizer : CanvasComponent
{
    [Authored]
    private LayoutComponentMask _componentsMask = LayoutComponentMask.Default;

    [Authored]
    private bool _includeChildren;

    [Authored]
    private bool _includeSelf = true;

    private CanvasElementEvents _events;

    public static void SetBehavioursEnabled<T>(SceneObject root, bool isEnabled, bool includeChildren, bool includeSelf) where T : SceneComponent
    {
        foreach (var component in includeChildren ? root.GetComponentsInChildren<T>(true) : root.GetComponents<T>())
        {
            // The search in children also returns the root's own components, so includeSelf has to
            // filter them out here. With both switches false, nothing is changed.
            if (Alive(component) && (includeSelf || component.SceneObject != root))
            {
                component.ComponentEnabled = isEnabled;
            }
        }
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _events = SceneObject.GetOrAddComponent<CanvasElementEvents>();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _events.LayoutCompleted += OnLayoutCompleted;
    }

    protected override void OnDisabled()
    {
        _events.LayoutCompleted -= OnLayoutCompleted;
        base.OnDisabled();
    }

    /// <summary>
    /// Stays subscribed while enabled, so a component switched on again is switched off at the next
    /// completed layout.
    /// </summary>
    private void OnLayoutCompleted()
    {
        Finish<AspectRatioFitter>(LayoutComponentMask.AspectRatioFitter);
        Finish<ContentSizeFitter>(LayoutComponentMask.ContentSizeFitter);
        Finish<LayoutElement>(LayoutComponentMask.LayoutElement);
        Finish<LayoutGroup>(LayoutComponentMask.LayoutGroup);
    }

    private void Finish<T>(LayoutComponentMask kind) where T : SceneComponent
    {
        if (_componentsMask.HasFlag(kind))
        {
            SetBehavioursEnabled<T>(SceneObject, false, _includeChildren, _includeSelf);
        }
    }
}
