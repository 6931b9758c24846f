#pragma once

#include <QTextBrowser>

// Shows texts from servers: it loads no files or pictures for them and opens their links in the web browser.
class NotesBrowser : public QTextBrowser
{
    Q_OBJECT

public:
    explicit NotesBrowser(QWidget *parent = nullptr);

    QVariant loadResource(int type, const QUrl &name) override;
};
