using Engine.Objects;

namespace Roded.UI;

/// <summary>Does something when the button beside it is touched: a sound, a change of screens.</summary>
public abstract class ZUIButtonEffect : SceneComponent
{
    /// <summary>Finds its settings in the configuration of the screen kit.</summary>
    public string ConfigID = "";

    /// <summary>Null when there is none on this object.</summary>
    public IZUIButton Button { get; private set; }

    protected override void OnCreated()
    {
        Button = GetComponent<IZUIButton>();
        ZUIInitializer.ConfigurationUpdated += OnConfigurationUpdated;
        if (Alive(ZUIInitializer.Configuration))
        {
            OnConfigurationUpdated(ZUIInitializer.Configuration);
        }
    }

    protected override void OnEnabled()
    {
        if (Alive(Button))
        {
            Button.Deselected += OnButtonDeselected;
            Button.Pressed += OnButtonPressed;
            Button.Released += OnButtonReleased;
            Button.Selected += OnButtonSelected;
        }
    }

    protected override void OnDisabled()
    {
        if (Alive(Button))
        {
            Button.Deselected -= OnButtonDeselected;
            Button.Pressed -= OnButtonPressed;
            Button.Released -= OnButtonReleased;
            Button.Selected -= OnButtonSelected;
        }
    }

    protected override void OnDestroyed()
    {
        Button = null;
        ZUIInitializer.ConfigurationUpdated -= OnConfigurationUpdated;
    }

    protected virtual void OnButtonDeselected(IZUIButton button)
    {
    }

    protected virtual void OnButtonPressed(IZUIButton button)
    {
    }

    protected virtual void OnButtonReleased(IZUIButton button)
    {
    }

    protected virtual void OnButtonSelected(IZUIButton button)
    {
    }

    protected virtual void OnConfigurationUpdated(RodedUIConfiguration configuration)
    {
    }
}
