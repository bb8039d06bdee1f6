/*
 * Collects a dialog's texts and buttons and hands them to the plug-in's dialog object in Show. The
 * constructor registers this object as the proxy, so a press comes back through OnButtonPressed,
 * which looks up the index and runs that button's action. IsCancellable goes to the plug-in at
 * once, while texts and buttons wait for Show.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Roded.Platforms.Plugins;
using Roded.UI;

namespace Roded.Platforms.Android;

public sealed class AndroidNativeDialog : INativeDialog, IDialogProxy
{
    /// <summary>
    /// Sorted by index, so the labels are joined in ascending order whatever the order of the
    /// AddButton calls.
    /// </summary>
    private readonly SortedDictionary<int, NativeDialogButton> _buttons = [];
    private readonly Plugin _javaObject = Plugin.Create("com.roded.platforms.android.AndroidDialog");

    public AndroidNativeDialog() => _javaObject.Call("setProxy", this);

    public bool IsCancellable
    {
        set => _javaObject.Call("setCancelable", value);
    }

    public bool IsLocalized { get; set; }

    public string Message { get; set; }

    public string Title { get; set; }

    /// <summary>Takes the place of a button with the same index.</summary>
    public void AddButton(NativeDialogButton button)
    {
        ArgumentNullException.ThrowIfNull(button);
        _buttons[button.Index] = button;
    }

    public void Hide() => _javaObject.Call("dismiss");

    public void Show()
    {
        _javaObject.Call("setMessage", GetText(Message));
        _javaObject.Call("setTitle", GetText(Title));
        if (_buttons.Count == 0)
        {
            // Without a button this overrules IsCancellable, as the desktop dialog needs both
            // flags to let itself be cancelled.
            _javaObject.Call("setDismissable", false);
        }
        else
        {
            var texts = _buttons.Values.Select(static button => button.Text).Where(static text => text is not null).ToArray();
            // A text may have a colon of its own.
            var delimiter = texts.Any(static text => text.Contains(':')) ? "\n" : ":";
            // "Yes" and "No" travel as "Yes:No" with ":", and the receiver splits them by the
            // delimiter sent along.
            _javaObject.Call("setButtons", string.Join(delimiter, texts), delimiter);
        }
        _javaObject.Call("run");
    }

    /// <summary>Called by the plug-in.</summary>
    public void OnButtonPressed(int index) => _buttons.GetValueOrDefault(index)?.Action?.Invoke();

    private string GetText(string text) => IsLocalized && !string.IsNullOrEmpty(text) ? ZUIText.GetLocalizedText(text, text) : text;
}
