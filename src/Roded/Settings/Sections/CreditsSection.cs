using Engine.Objects;
using Roded.UI;

namespace Roded.Settings;

/// <summary>Shows the names of those who have made the game when it is opened.</summary>
public sealed class CreditsSection : SettingsSection
{
    [Authored]
    private ZUIExpandableLayoutElement _expandableSection;

    [Authored]
    private ZUITextContent _contentDisplay;

    private string _content;

    protected override void OnCreated()
    {
        base.OnCreated();
        _expandableSection.OpenStarted += OnOpenStarted;
    }

    protected override void Initialize(SettingsConfiguration configuration) => _content = configuration.Credits;

    private void OnOpenStarted()
    {
        if (!string.IsNullOrEmpty(_content))
        {
            _contentDisplay.Value = _content;
            _content = null;
        }
    }
}
