; The program itself makes these entries while it runs, so no installer knows of them. An update keeps them.
!macro customUnInstall
  ${ifNot} ${isUpdated}
    DeleteRegKey HKCU "Software\Classes\tovrin"
    DeleteRegKey HKCU "Software\Classes\CLSID\{2E2ED4CD-DB53-4F37-9137-BFCA8676A434}"
    DeleteRegValue HKCU "Software\Microsoft\Windows\CurrentVersion\Run" "${APP_ID}"
    DeleteRegValue HKCU "Software\Microsoft\Windows\CurrentVersion\Explorer\StartupApproved\Run" "${APP_ID}"
  ${endIf}
!macroend
