#pragma once

#include <QDialog>

class QTextBrowser;

// Explains how the names of saved pictures are written.
class NamingRulesDialog : public QDialog
{
    Q_OBJECT

public:
    explicit NamingRulesDialog(QWidget *parent = nullptr);

    static void showDialog();

public slots:
    void updateContent();
    void updateHtmlStyle();

private:
    QTextBrowser *m_browser;
    QString m_html;
};
