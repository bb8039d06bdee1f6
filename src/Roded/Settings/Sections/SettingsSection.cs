using Engine.Objects;
using Engine.Screen;
using Roded.UI;
using Roded.UI.Styles;

namespace Roded.Settings;

/// <summary>One row of the settings. The configuration can leave it out by its id.</summary>
public class SettingsSection : ZUIExpandableSection, ISettingsConfigurable, IZUIStylable
{
    public Image Background;

    public ZUIText Label;

    /// <summary>The part that is shown or hidden; null for a row that is always there.</summary>
    public SceneObject SectionContainer;

    public string SectionId = "";

    private SettingsConfiguration _configuration;

    [AliveOrNull]
    public virtual SettingsConfiguration Configuration { get => IfAlive(_configuration); set => SetConfiguration(value); }

    public virtual ZUIStyleResource Style { set => SetStyle(value); }

    public virtual void UpdateEnabledStatus() => SetSectionActive(IsSectionEnabled());

    public void SetStyle(ZUIStyleResource style)
    {
        if (!Alive(style))
        {
            return;
        }
        if (Alive(Background))
        {
            Background.Color = style.NeutralColor;
        }
        if (Alive(Label))
        {
            Label.Color = style.ButtonTextColors.NormalColor;
        }
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        RegisterDelegates();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        UnregisterDelegates();
    }

    protected virtual void Initialize(SettingsConfiguration configuration)
    {
    }

    protected virtual void RegisterDelegates()
    {
    }

    protected virtual void UnregisterDelegates()
    {
    }

    protected virtual bool IsSectionEnabled() => Alive(_configuration) && _configuration.IsSectionEnabled(SectionId);

    protected virtual void SetConfiguration(SettingsConfiguration configuration)
    {
        _configuration = configuration;
        if (IsSectionEnabled())
        {
            Initialize(configuration);
        }
        else
        {
            SetSectionActive(false);
        }
    }

    protected void SetSectionActive(bool isActive)
    {
        if (Alive(SectionContainer))
        {
            SectionContainer.SetActive(isActive);
        }
    }
}
