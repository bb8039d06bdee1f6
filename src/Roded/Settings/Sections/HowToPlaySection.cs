using System.Collections.Generic;
using System.Text;
using Engine.Objects;
using Roded.Localization;
using Roded.Localization.Locales;
using Roded.Services;
using Roded.UI;

namespace Roded.Settings;

/// <summary>Shows answers to a grown-up's questions about the game when it is opened.</summary>
public sealed class HowToPlaySection : SettingsSection
{
    [Authored]
    private ZUIExpandableLayoutElement _expandableSection;

    [Authored]
    private ZUITextContent _contentDisplay;

    private bool _isConstraintsUpdateRequested;
    private string _content = "";
    private ILocalizationService _heard;

    protected override void OnCreated()
    {
        base.OnCreated();
        _expandableSection.OpenStarted += OnOpenStarted;
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (_isConstraintsUpdateRequested)
        {
            _isConstraintsUpdateRequested = false;
            _expandableSection.UpdateConstraints();
        }
    }

    protected override void Initialize(SettingsConfiguration configuration) => _content = Format(configuration.HowToPlay);

    protected override void RegisterDelegates()
    {
        base.RegisterDelegates();
        _contentDisplay.LayoutCompleted += RequestConstraintsUpdate;
        if (CoreServices.TryGet(out _heard))
        {
            _heard.LocaleUpdated += OnLocaleUpdated;
        }
    }

    protected override void UnregisterDelegates()
    {
        base.UnregisterDelegates();
        _contentDisplay.LayoutCompleted -= RequestConstraintsUpdate;
        _heard?.LocaleUpdated -= OnLocaleUpdated;
        _heard = null;
    }

    private static string Format(Dictionary<string, string> howToPlay)
    {
        var text = new StringBuilder();
        foreach (var (questionKey, answerKey) in howToPlay)
        {
            var (answer, question) = (GetText(answerKey), GetText(questionKey));
            if (!string.IsNullOrEmpty(answer) && !string.IsNullOrEmpty(question))
            {
                foreach (var line in question.Split('\n'))
                {
                    text.Append("<b>").Append(line).Append("</b>\n");
                }
                text.Append(answer).Append('\n');
            }
            text.Append('\n');
        }
        return text.ToString().Trim('\n');
    }

    private static string GetText(string key) => string.IsNullOrEmpty(key) ? null : ZUIText.GetLocalizedText(key, null);

    private void OnOpenStarted()
    {
        if (!string.IsNullOrEmpty(_content))
        {
            _contentDisplay.Value = _content;
            _content = null;
        }
    }

    private void OnLocaleUpdated(Locale locale)
    {
        if (Alive(Configuration))
        {
            Initialize(Configuration);
            OnOpenStarted();
        }
    }

    private void RequestConstraintsUpdate() => _isConstraintsUpdateRequested = true;
}
