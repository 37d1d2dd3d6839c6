/*
 * Lists the commentators and the language choices that select their lines.
 */
#pragma once

enum class CommentaryManager_Commentator { Default, Ezro_Quarnel, Varek_Moltz };
enum class CommentaryManager_LanguageType { English, Hindi, EZRO_English, Varek_Moltz_English, Varek_Moltz_Hindi };
