/*
 * Clears the first and the current selection of the EventSystem on the same object at creation,
 * and does nothing if there is none.
 */
using Engine.Objects;
using Engine.Screen.Controls;

namespace Roded.UI.Navigation;

/// <summary>Begins with nothing selected.</summary>
public sealed class InitializeFirstSelected : SceneComponent
{
    private EventSystem _eventSystem;

    protected override void OnCreated()
    {
        _eventSystem = GetComponent<EventSystem>();
        if (Alive(_eventSystem))
        {
            _eventSystem.FirstSelected = null;
            _eventSystem.Selected = null;
        }
    }
}
