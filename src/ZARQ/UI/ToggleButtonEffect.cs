using Engine.Objects;
using Roded.UI;

namespace ZARQ.UI;

/// <summary>Answers when a switch is turned.</summary>
public abstract class ToggleButtonEffect : SceneComponent
{
    /// <summary>The one on its own object unless another is named.</summary>
    [Authored]
    protected ZUIToggle m_ToggleButton;

    protected override void OnCreated() => Initialize();

    protected override void OnDestroyed() => Dispose();

    protected virtual void Initialize()
    {
        m_ToggleButton = IfAlive(m_ToggleButton) ?? GetComponent<ZUIToggle>();
        m_ToggleButton.Released += OnReleased;
    }

    protected virtual void Dispose()
    {
        if (Alive(m_ToggleButton))
        {
            m_ToggleButton.Released -= OnReleased;
        }
    }

    protected abstract void OnToggleChanged(bool isToggledOn);

    private void OnReleased(IZUIButton button) => OnToggleChanged(m_ToggleButton.IsOn);
}
