using Packer;

namespace Content.Creator;

/// <summary>All that the dressing room is made with. It is packed with the scenes that use it.</summary>
sealed class Creator : IContent
{
    public void AddTo(Workbench bench)
    {
        Gifts.AddAssets(bench);
        Lists.AddAssets(bench);
        StepPages.AddAssets(bench);
        StepPictures.AddAssets(bench);
        Steps.AddAssets(bench);
        VoiceStage.AddAssets(bench);
    }
}
