using Roded.Platforms.Plugins;

namespace Roded.WebViews;

/// <summary>Lets the player write a mail in the system's own program.</summary>
public static class EmailManager
{
    public static void SendEmail(string receivers, string subject, string body, bool hasAttachment, string attachmentPath, string attachmentName, string attachmentMimeType, bool isHtml)
        => Plugin.CallStatic("com.roded.email.SharingManager", "SendEmail", receivers, subject, body, hasAttachment, attachmentPath, attachmentName, attachmentMimeType, isHtml);
}
