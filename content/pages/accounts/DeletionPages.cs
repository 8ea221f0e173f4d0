using DezoStore;
using Packer;
using Stagehand.UI;

namespace Content.Pages.Accounts;

sealed class DeletionPages : IContent
{
    public void AddTo(Workbench bench)
    {
        PageLayer.AddView<AccountRequestDeletionView>(bench, (page, _) =>
        {
            AccountRequestDeletionViewBase parts = Author.Add<AccountRequestDeletionViewBase>(page);
            AccountFormPage form = new(bench, page, parts: parts);
            form.Title.Says(bench, "AccountRequestDeletionView.Title.Text");
            (parts.BackButton, parts.CloseButton) = (form.Back, form.Close);
            form.AddText().Says(bench, "AccountRequestDeletionView.Body.Text");
            (parts.NameInput, parts.EmailInput) = form.AddSender(form.Body);
            parts.NotesInput = form.AddTextArea();
            parts.NotesInput.m_RequiresInputForValidation = false;
            parts.NotesInput.PlaceholderText!.Says(bench, "AccountRequestDeletionView.Placeholder.Notes.Text");
            ContactPage.AddReportNote(bench, form.Body);
            (parts.SendButton, Label send) = form.AddMain();
            send.Says(bench, "AccountRequestDeletionView.SendButton.Text");
            form.Finish();
        });
        PageLayer.AddView<AccountRequestDeletionCompleteView>(bench, (page, _) =>
        {
            ActionViewBase parts = AccountMessages.Build(bench, page, "icon-well", AccountMessages.Ways.Close, hasPrimary: false);
            parts.TitleText!.Says(bench, "AccountRequestDeletionCompleteView.Title.Text");
            parts.BodyText!.Says(bench, "AccountRequestDeletionCompleteView.Body.Text", PageArt.Sea);
        });
    }
}
