/*
 * Checks the ways of a picture: to and from a file with ImageManager, into the player's library
 * with NativeImageManager, and out of the library with AndroidPhotoLibrary. PictureFolder stands
 * for the library, and Plugin.Replace puts small static classes in place of those of the system.
 * Results come through callbacks, which the tests gather in lists. NativeImageManager.Instance is
 * shared, so each test sets the callback it needs.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Threading;
using Engine;
using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;
using Roded.Hardware;
using Roded.Hardware.Devices;
using Roded.Hardware.Devices.Android;
using Roded.Images;
using Roded.Platforms.Plugins;

namespace Roded.Tests.Images;

public sealed class ImageTests : RodedTest
{
    private static readonly Color32 s_red = new(255, 0, 0, 255);

    public override void Dispose()
    {
        // The asker is static and would otherwise answer for the next test.
        PictureFolder.Asker = null;
        base.Dispose();
    }

    [Fact]
    public void A_drawing_comes_back_from_its_file_as_it_was()
    {
        var folder = Path.Combine(App.Options.UserFolder, "Drawings", "New");
        ImageManager.SaveTextureToDisk(folder, "a.png", MakeDrawing());
        ImageManager.RenameFileFromDisk(folder, "a.png", folder, "b.png");
        // The file is already gone, so the second call must neither throw nor harm b.png. Deleting
        // twice below follows the same rule.
        ImageManager.RenameFileFromDisk(folder, "a.png", folder, "b.png");
        Assert.Null(ImageManager.LoadTextureFromDisk(folder, "a.png"));
        var loaded = ImageManager.LoadTextureFromDisk(folder, "b.png");
        Assert.Equal((3, 2), (loaded.Width, loaded.Height));
        Assert.Equal(s_red, loaded.Pixels[0]);
        // Only the first pixel was painted. The others are transparent and must stay so in the
        // file.
        Assert.Equal(0, loaded.Pixels[1].A);
        ImageManager.DeleteFileFromDisk(folder, "b.png");
        ImageManager.DeleteFileFromDisk(folder, "b.png");
        Assert.Empty(Directory.GetFiles(folder));
        Assert.Null(ImageManager.RenderToTexture(null, 8, 8));
    }

    [Fact]
    public void A_picture_for_the_player_goes_into_the_library()
    {
        var results = new List<ImageSaveResult>();
        NativeImageManager.Instance.ImageSaveResultCallback = results.Add;
        NativeImageManager.Instance.SaveImageToLibrary(MakeDrawing(), "Drawing");
        // The result arrives before SaveImageToLibrary returns, so no frame has to pass.
        Assert.Equal([ImageSaveResult.Success], results);
        var file = Assert.Single(Directory.GetFiles(PictureFolder.Path, "*", SearchOption.AllDirectories));
        // The name ends with the date and time down to the second, and the dot after Sharing
        // matches the separator of any system.
        Assert.Matches(@"Sharing.Drawing\d{4}-\d\d-\d\d_\d\d-\d\d-\d\d\.png$", file);

        // Where the folder should be there is a file, as good as a full disk.
        Directory.Delete(PictureFolder.Path, recursive: true);
        // The separator at the end has to go, because a path that ends with one can't be written
        // as a file.
        File.WriteAllText(PictureFolder.Path.TrimEnd(Path.DirectorySeparatorChar), "");
        NativeImageManager.Instance.SaveImageToLibrary(MakeDrawing(), "Drawing");
        Assert.Equal([ImageSaveResult.Success, ImageSaveResult.Failure], results);
    }

    [Fact]
    public void An_older_system_asks_the_player_first()
    {
        Plugin.Replace("android.os.Build$VERSION", typeof(OldVersion));
        Plugin.Replace("com.roded.permissions.Permissions", typeof(StrictPermissions));
        var drawing = MakeDrawing();
        var answers = new List<PermissionStatusType>();
        NativeImageManager.Instance.OnPhotosAuthorization = answers.Add;
        NativeImageManager.Instance.SaveImageToLibrary(drawing, "Drawing");
        // The request holds the number of the media type, then the object and the method that will
        // hear the answer. Until then the drawing waits in ImageToSave and no folder is made.
        Assert.Equal("7 NativeImageManager OnAuthorizationCallback", StrictPermissions.Asked);
        Assert.Same(drawing, NativeImageManager.Instance.ImageToSave);
        Assert.False(Directory.Exists(PictureFolder.Path));
        // The case of the letters counts: only "Granted" is understood, while "granted" and null
        // both become Unknown.
        foreach (var text in new[] { "Granted", "granted", null })
        {
            NativeImageManager.Instance.OnAuthorizationCallback(text);
        }
        Assert.Equal([PermissionStatusType.Granted, PermissionStatusType.Unknown, PermissionStatusType.Unknown], answers);
    }

    /// <summary>
    /// A name must match in case, and a number must belong to a member: "1" is a plain Failure
    /// without complaint. Anything else also ends as Failure, so the caller gets a result, but it
    /// is logged.
    /// </summary>
    [Theory]
    [InlineData("Success", ImageSaveResult.Success, 0)]
    [InlineData("1", ImageSaveResult.Failure, 0)]
    [InlineData("success", ImageSaveResult.Failure, 1)]
    [InlineData("7", ImageSaveResult.Failure, 1)]
    public void What_the_system_says_of_a_picture_is_read_strictly(string text, ImageSaveResult expected, int complaints)
    {
        var results = new List<ImageSaveResult>();
        NativeImageManager.Instance.ImageSaveResultCallback = results.Add;
        NativeImageManager.Instance.SaveResult(text);
        Assert.Equal([expected], results);
        Assert.Equal(complaints, Complaints.Count(line => line == $"The result: {text} for saving an image on the device isn't valid"));
    }

    [Fact]
    public void A_picked_picture_comes_in_the_next_frame_and_no_larger_than_asked()
    {
        var file = PictureFile.ToPng(new Texture(4000, 1000));
        PictureFolder.Asker = then =>
        {
            // The answer comes from another thread, as it may on a real system. Join makes sure
            // that it has come before OpenDeviceLibrary returns, so the empty list below proves
            // that the event waits for a frame.
            var system = new Thread(() => then(file));
            system.Start();
            system.Join();
        };
        var library = new AndroidPhotoLibrary();
        var picked = new List<Texture>();
        library.ImageSelected += picked.Add;
        library.SetPhotoGalleryImageMaxQuality(PhotoGalleryImageQuality.TwoK);
        library.OpenDeviceLibrary();
        Assert.Empty(picked);
        Frames(2);
        // The longer side is brought to 2048 and the other keeps the ratio: 1000 * 2048 / 4000 =
        // 512.
        Assert.Equal((2048, 512), (picked.Single().Width, picked[0].Height));
        Assert.Same(picked[0], library.GetLastSelectedPhotoFromLibrary());

        // The asker reads this variable when it is called, so the next pick gets these bytes. They
        // are no picture, and no event is raised for them.
        file = [1, 2, 3];
        library.OpenDeviceLibrary();
        Frames(2);
        Assert.Single(picked);
    }

    private static Texture MakeDrawing()
    {
        var drawing = new Texture(3, 2);
        drawing.Pixels[0] = s_red;
        return drawing;
    }

    private static class OldVersion
    {
        public static int SDK_INT => 28;
    }

    /// <summary>
    /// Refuses each check, so saving has to ask first. Asked holds the latest request as one text.
    /// </summary>
    private static class StrictPermissions
    {
        public static string Asked { get; private set; }

        public static bool CheckPermission(int type) => false;

        public static void RequestPermission(int type, string name, string method) => Asked = $"{type} {name} {method}";
    }
}
