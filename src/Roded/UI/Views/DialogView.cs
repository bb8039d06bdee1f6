/*
 * Fills the world texts of a dialog from its parameter table, when the view is loaded and again
 * when the locale changes. OnCreated blanks the fields first, then SetTexts reads each entry
 * through GetText, translates it if asked, and writes it through SetText. Subclasses can replace
 * either of these two steps.
 */
using System.Collections.Generic;
using Engine.Objects;
using Engine.Screen.Letters;
using Roded.Localization.Locales;
using Roded.UI;

namespace Roded.Flow;

/// <summary>A message that stands in the world, on a screen that was built for it.</summary>
public class DialogView : View
{
    [Authored]
    protected WorldText Title;

    [Authored]
    protected WorldText Message;

    /// <summary>Takes the place of both when there is only one text.</summary>
    [Authored]
    protected WorldText SingleMessage;

    [Authored]
    protected WorldText YesButton;

    [Authored]
    protected WorldText NoButton;

    public override void OnViewLoaded(Dictionary<string, object> parameters)
    {
        base.OnViewLoaded(parameters);
        SetTexts(parameters);
    }

    /// <summary>
    /// Must not return null, since SetTexts reads the length of the result.
    /// </summary>
    protected virtual string GetText(Dictionary<string, object> parameters, string key) => GetFlowParameterText(parameters, key);

    protected virtual void SetText(WorldText field, string text)
    {
        // An empty text doesn't clear the field; what stood there stays.
        if (Alive(field) && !string.IsNullOrEmpty(text))
        {
            field.Text = text;
        }
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (var field in new[] { Title, Message, SingleMessage, YesButton, NoButton })
        {
            if (Alive(field))
            {
                field.Text = "";
            }
        }
    }

    protected override void OnLocaleUpdated(Locale locale) => SetTexts(Parameters);

    private void SetTexts(Dictionary<string, object> parameters)
    {
        // A missing entry, or one that isn't a boolean, counts as false.
        var isLocalized = parameters?.GetValueOrDefault("IS_LOCALIZED") is true;
        var title = Read("TITLE");
        var message = Read("MESSAGE");
        // True when exactly one of the two is empty, so joining them below yields just the other.
        // With both or neither given, each goes to its own field.
        if (title.Length == 0 != (message.Length == 0))
        {
            SetText(SingleMessage, title + message);
        }
        else
        {
            SetText(Title, title);
            SetText(Message, message);
        }
        SetText(YesButton, Read("YES_BUTTON"));
        SetText(NoButton, Read("NO_BUTTON"));

        string Read(string key)
        {
            var text = GetText(parameters, key);
            return isLocalized && text.Length > 0 ? ZUIText.ShowBreaks(ZUIText.GetLocalizedText(text, text)) : text;
        }
    }
}
