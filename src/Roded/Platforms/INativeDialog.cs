using System;

namespace Roded.Platforms;

/// <summary>A question in a window of the system's own. It can be asked while the game still starts.</summary>
public interface INativeDialog
{
    bool IsCancellable { set; }

    /// <summary>Title and message are keys of texts.</summary>
    bool IsLocalized { set; }

    string Message { set; }

    string Title { set; }

    void AddButton(NativeDialogButton button);

    void Hide();

    void Show();
}

/// <summary>Buttons are numbered from 0, and shown in that order.</summary>
public sealed record NativeDialogButton(int Index, string Text, Action Action);
