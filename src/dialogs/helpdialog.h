#pragma once

#include <QDialog>
#include <QList>
#include <QPoint>

class KeyBindingView;
class QAbstractScrollArea;
class QLabel;
class QListWidget;
class QTextBrowser;
class QUrl;

// The help window: texts to read and the table of all keys. showHelp opens it.
class HelpDialog : public QDialog
{
    Q_OBJECT

public:
    explicit HelpDialog(QWidget *parent = nullptr);

    static void showHelp(const QString &pageId = {}); // empty: the page that is open, at first the first one

public slots:
    void updateHtmlStyle();

private:
    struct Page
    {
        QString id;   // also its place on the website
        QString file; // empty: the table of keys
        QString html;
        QPoint scrollPosition;
    };

    void buildForm();
    void retranslateUi();
    void addPages();
    void addPage(const QString &title, const QString &id, const QString &file = {});
    void fitSize();
    void selectPage(const QString &id);
    QAbstractScrollArea *shownText() const;
    void leavePage();
    void showPage();
    void followLink(const QUrl &link);

    QList<Page> m_pages;
    int m_shownPage = -1;
    QLabel *m_listTitle;
    QListWidget *m_list;
    QTextBrowser *m_browser;
    KeyBindingView *m_keys;
    QLabel *m_onlineLink;
};
