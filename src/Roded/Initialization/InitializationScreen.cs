/*
 * Switches a root object on or off and then raises the matching event, so listeners find the
 * change already made; subclasses can extend each of these steps.
 */
using System;
using Engine.Objects;

namespace Roded.Initialization;

/// <summary>What the player sees while the game starts.</summary>
public class InitializationScreen : SceneComponent
{
    [Authored]
    private SceneObject _root;

    public event Action<InitializationScreen> Hidden;
    public event Action<InitializationScreen> Shown;

    public virtual void Hide()
    {
        SetRootActive(false);
        OnHidden();
    }

    public virtual void Show()
    {
        SetRootActive(true);
        OnShown();
    }

    public void Destroy() => Engine.Objects.Life.Destroy(SceneObject);

    protected virtual void OnHidden() => Guard.Raise(Hidden, this);

    protected virtual void OnShown() => Guard.Raise(Shown, this);

    private void SetRootActive(bool active)
    {
        // With no living root nothing is switched, but Hide and Show still raise their events.
        if (Alive(_root))
        {
            _root.SetActive(active);
        }
    }
}
