using Engine.Objects;
using Engine.Screen.Controls;

namespace Roded.UI;

/// <summary>Lets an event system take part in <see cref="InputSystemHandler"/>, under the name of this object.</summary>
public sealed class ZUIEventSystemController : SceneComponent, IInputSystemController
{
    [Authored]
    private EventSystem _eventSystem;

    [Authored]
    private bool _registerOnCreate = true;

    [Authored]
    private bool _activeOnRegistered = true;

    public string Id => SceneObject.Name;

    public void DisableInputSystem() => SetEnabled(false);

    public void EnableInputSystem() => SetEnabled(true);

    protected override void OnCreated()
    {
        if (_registerOnCreate)
        {
            InputSystemHandler.RegisterSystem(this, _activeOnRegistered);
        }
    }

    protected override void OnDestroyed() => InputSystemHandler.DeregisterSystem(this);

    private void SetEnabled(bool isEnabled)
    {
        if (Alive(_eventSystem))
        {
            _eventSystem.ComponentEnabled = isEnabled;
        }
    }
}
