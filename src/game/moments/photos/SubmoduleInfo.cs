namespace DezoPhoto;

public sealed partial class SubmoduleInfo : DezoCore.Submodules.SubmoduleInfo;
